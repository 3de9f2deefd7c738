#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

/// An object of the scene: a name, a place, components and children. Children are drawn in their order, the last
/// on top. The tree owns its nodes; everyone else holds a NodeRef, which reads as empty once the node is gone.
///
/// A node without a name is there for the look alone: paths pass through it, as if its children were its parent's.
///
/// Removal completes at the end of the frame. Until then the node is still a child and still found by its name,
/// so callers rename it first where that matters.
class Node final : public Tracked {
public:
	explicit Node(std::string name = {});
	~Node();

	std::string name, tag;

	/// Place and size, in units of the parent. The anchors are points of the parent's box (0 0 its lower left corner,
	/// 1 1 its upper right one): the box is `size` larger than the distance between them, and its pivot lies
	/// `offset` away from the place between them that corresponds to the pivot.
	Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
	Vec2 offset, size;
	float depth = 0;
	Vec3 scale{1, 1, 1}, angles; ///< degrees; a half turn about x or y mirrors

	/// The pivot, measured from the parent's pivot.
	Vec3 LocalPos() const;
	void SetLocalPos(Vec3 place);
	/// The pivot in the scene. A node that has not moved gives the same value every time.
	Vec3 WorldPos() const;
	void SetWorldPos(Vec3 place);
	/// Width and height as they come out with the anchors.
	Vec2 Size() const;
	void SetSize(Vec2 size);
	/// The box in the node's own units, around its pivot at (0, 0).
	Rect Box() const;
	/// Spans the whole parent, with that distance to its edges.
	void Stretch(float inset = 0);
	Matrix ToParent() const;
	Matrix ToWorld() const;

	bool Shown() const { return shown; } ///< its own flag
	bool Visible() const { return live; } ///< shown in the scene, together with all its parents
	void Show(bool on);

	NodeRef Parent() const { return parent; }
	/// By a path of names such as "Scroll View/Viewport/Content". The first match in child order wins, shown or not;
	/// empty when there is none.
	NodeRef Child(std::string_view path) const;
	NodeRef Child(int index) const;
	int Count() const { return int(children.size()); }
	/// A copy, so that it may be walked while children come and go.
	std::vector<NodeRef> Children() const;
	NodeRef AddChild(std::string name);
	bool Inside(const Node &other) const; ///< the other node itself or anything below it

	int Order() const;
	void SetOrder(int order);
	/// Appends it to another parent (none: to the scene's root). `keepPlace` leaves it where it is on the screen.
	void MoveTo(NodeRef parent, bool keepPlace = false);
	/// Copies the subtree with its components and appends it last. Under a visible parent, or at the scene's root when
	/// none is given, shown parts come alive before this returns.
	NodeRef Clone(NodeRef parent = {}) const;
	void Remove(float afterSeconds = 0);
	bool Dying() const { return dying; }

	/// The first component of this class or one that derives from it; empty when there is none.
	template<class T>
	Ref<T> Get() const;
	template<class T>
	Ref<T> Add();
	Ref<Component> Add(const ComponentType &type);
	/// The component is gone at the end of the frame.
	template<class T>
	void Drop();
	void Drop(Component &component) { Doom(component); }
	/// All components of a class here and below, hidden ones too.
	template<class T>
	std::vector<Ref<T>> All() const;
	const std::vector<std::unique_ptr<Component>> &Components() const { return components; }
	/// Whether any active component here hears that kind of notification.
	bool Hears(unsigned what) const;

	/// For widgets that a layout has to bring. A missing one is reported once, and something unseen stands in for it,
	/// so that the rest of the screen works.
	NodeRef At(std::string_view path);
	template<class T>
	Ref<T> Find(std::string_view path);

	/// "Canvas/ShopPanel/Title"
	std::string Path() const;

private:
	friend class Scene;
	friend class Component;
	Node &Attach(std::unique_ptr<Node> child);
	std::unique_ptr<Node> Detach();
	std::unique_ptr<Node> Copy() const;
	void Wake();
	void Sleep();
	void Bring(Component &component);
	void SetActive(Component &component, bool on);
	void Doom(Component &component);
	Matrix ToParent(Vec2 parentSize, Vec2 parentPivot) const;
	void AddTo(std::vector<Ref<Component>> &found, bool (*is)(Component &)) const;
	void ReportMissing(std::string_view what, std::string_view path) const;
	/// Reports the missing widget, and gives the unseen one in its place.
	Component &StandIn(std::string_view path, const std::type_info &name, const ComponentType &type);

	Node *parent = nullptr;
	std::vector<std::unique_ptr<Node>> children;
	std::vector<std::unique_ptr<Component>> components;
	std::map<std::string, std::unique_ptr<Node>, std::less<>> standIns;
	void Hear(unsigned what);

	unsigned hears = 0;      ///< what any of its components hears
	unsigned heardBelow = 0; ///< what has ever been heard here or anywhere in it
	bool shown = true, live = false, dying = false;
};

template<class T>
Ref<T> Node::Get() const {
	for (auto &component : components)
		if (auto *found = dynamic_cast<T *>(component.get()); found && !component->dying) return found;
	return {};
}

template<class T>
Ref<T> Node::Add() {
	return static_cast<T *>(Add(TypeOf<T>()).Get());
}

template<class T>
void Node::Drop() {
	if (auto component = Get<T>()) Doom(*component);
}

template<class T>
std::vector<Ref<T>> Node::All() const {
	std::vector<Ref<Component>> found;
	AddTo(found, [](Component &component) { return dynamic_cast<T *>(&component) != nullptr; });
	std::vector<Ref<T>> result;
	result.reserve(found.size());
	for (auto &component : found) result.push_back(static_cast<T *>(component.Get()));
	return result;
}

template<class T>
Ref<T> Node::Find(std::string_view path) {
	if (auto found = path.empty() ? NodeRef(this) : Child(path))
		if (auto component = found->Get<T>()) return component;
	return static_cast<T *>(&StandIn(path, typeid(T), TypeOf<T>()));
}
