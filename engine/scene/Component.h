#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Members.h"
#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Task.h"

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

class Component;
class Node;
class Painter;
struct PointerEvent;
using NodeRef = Ref<Node>;

/// What the engine knows of a class of components.
struct ComponentType {
	std::unique_ptr<Component> (*make)();
	/// Takes over the members named in FIELDS; everything else starts anew in a clone.
	void (*copyFields)(Component &from, Component &to);
	/// Sets one of them from a layout's text. False: no such field, or the text does not fit.
	bool (*setField)(Component &component, std::string_view field, std::string_view text);
	unsigned hears; ///< the notifications that the class overrides, so that nobody calls the others
};
template<class T>
const ComponentType &TypeOf();

/// Behaviour of a node. It comes alive when its node is first active together with all its parents, inside the
/// call that makes it so. Hidden templates never run; their clones do. A class overrides the notifications it
/// needs, publicly; what one of them throws is reported and ends that call alone.
class Component : public Tracked {
public:
	Component() = default;
	Component(const Component &) = delete;
	Component &operator=(const Component &) = delete;
	virtual ~Component();

	Node *node = nullptr;

	/// Runs once, when it comes alive; a panel sees only its own children then.
	virtual void Created() {}
	/// Runs once, later: before its first frame.
	virtual void FirstFrame() {}
	virtual void Frame() {}
	/// After all Frame calls and tasks of this frame.
	virtual void LateFrame() {}
	/// Every 0.02 s of game time, as often as needed.
	virtual void FixedFrame() {}
	/// Each time it becomes active (the first time after Created), and each time it ceases to be.
	virtual void Shown() {}
	virtual void Hidden() {}
	/// The node or this component is being removed. Only for components that came alive.
	virtual void Removed() {}

	/// What a finger or the mouse does to the node or, where nobody there cares, to what lies in it.
	virtual void PointerDown(const PointerEvent &) {}
	virtual void PointerUp(const PointerEvent &) {}
	virtual void PointerEnter(const PointerEvent &) {}
	virtual void PointerExit(const PointerEvent &) {}
	virtual void Click(const PointerEvent &) {}
	virtual void DragBegin(const PointerEvent &) {}
	virtual void Drag(const PointerEvent &) {}
	virtual void DragEnd(const PointerEvent &) {}
	virtual void Wheel(const PointerEvent &) {}
	/// Whether the widget takes a tap at that point of the node's own units.
	virtual bool Covers(Vec2) { return false; }
	/// Whether a tap at that point may reach the node and what lies in it.
	virtual bool Admits(Vec2) { return true; }

	/// Before each drawing: first every Measure, children before parents, to settle sizes that follow from the content;
	/// then every Arrange, parents before children, to put children in their places.
	virtual void Measure() {}
	virtual void Arrange() {}
	/// How wide its content wants to be, and how high it then is; 0 for widgets that fit any box.
	virtual float NaturalWidth() { return 0; }
	virtual float NaturalHeight(float width) { return 0; }
	/// `place` leads from the node's own units to the screen.
	virtual void Draw(Painter &, const Matrix &place) {}
	/// After the children are drawn.
	virtual void DrawEnd(Painter &, const Matrix &place) {}

	enum Hears : unsigned {
		HearsFrame = 1 << 0,
		HearsLateFrame = 1 << 1,
		HearsFixedFrame = 1 << 2,
		HearsDown = 1 << 3,
		HearsUp = 1 << 4,
		HearsEnter = 1 << 5,
		HearsExit = 1 << 6,
		HearsClick = 1 << 7,
		HearsDragBegin = 1 << 8,
		HearsDrag = 1 << 9,
		HearsDragEnd = 1 << 10,
		HearsWheel = 1 << 11,
		HearsArrange = 1 << 12,
		HearsDraw = 1 << 13,
		HearsDrawEnd = 1 << 14,
		HearsFirstFrame = 1 << 15,
		HearsMeasure = 1 << 16,
		HearsCovers = 1 << 17,
		HearsAdmits = 1 << 18,
		HasNaturalSize = 1 << 19,
	};
	bool Hears(unsigned what) const { return type->hears & what; }
	const ComponentType &Type() const { return *type; }

	/// A disabled component gets no frames, pointers or drawing.
	bool Enabled() const { return enabled; }
	void Enable(bool on);
	/// Alive, enabled, and its node visible.
	bool Active() const { return active; }

	/// Starts a task of this component; its first step runs before this returns. It ends with the component or
	/// when the node is hidden; on a hidden node it does not start.
	TaskRef Run(Task task, std::string name = {});
	void Stop(const TaskRef &task) { Tasks::Stop(task); }
	void Stop(std::string_view name) { Tasks::Stop(*this, name); }
	void StopAll() { Tasks::StopAll(*this); }

private:
	friend class Node;
	friend class Scene;
	const ComponentType *type = nullptr;
	int slots[4] = {-1, -1, -1, -1}; ///< places in the scene's lists
	bool enabled = true, created = false, active = false, started = false, ranTasks = false, dying = false;
};

/// Lets layouts place the component under this name, with the values of its FIELDS.
/// In the class's source file: `COMPONENT_NAME(ImageBreathing)`.
#define COMPONENT_NAME(Class) COMPONENT_NAMED(Class, #Class)
#define COMPONENT_NAMED(Class, text) static const bool named##Class = NameComponent(text, TypeOf<Class>());
bool NameComponent(std::string_view name, const ComponentType &type);
/// None when no component has that name.
const ComponentType *FindComponentType(std::string_view name);

template<class T>
constexpr unsigned HeardBy() {
	using Plain = void (Component::*)();
	using Pointer = void (Component::*)(const PointerEvent &);
	using Drawing = void (Component::*)(Painter &, const Matrix &);
	using Hit = bool (Component::*)(Vec2);
	using Size = float (Component::*)();
	unsigned hears = 0;
	if (!std::is_same_v<decltype(&T::Frame), Plain>) hears |= Component::HearsFrame;
	if (!std::is_same_v<decltype(&T::FirstFrame), Plain>) hears |= Component::HearsFirstFrame;
	if (!std::is_same_v<decltype(&T::LateFrame), Plain>) hears |= Component::HearsLateFrame;
	if (!std::is_same_v<decltype(&T::FixedFrame), Plain>) hears |= Component::HearsFixedFrame;
	if (!std::is_same_v<decltype(&T::Measure), Plain>) hears |= Component::HearsMeasure;
	if (!std::is_same_v<decltype(&T::Arrange), Plain>) hears |= Component::HearsArrange;
	if (!std::is_same_v<decltype(&T::PointerDown), Pointer>) hears |= Component::HearsDown;
	if (!std::is_same_v<decltype(&T::PointerUp), Pointer>) hears |= Component::HearsUp;
	if (!std::is_same_v<decltype(&T::PointerEnter), Pointer>) hears |= Component::HearsEnter;
	if (!std::is_same_v<decltype(&T::PointerExit), Pointer>) hears |= Component::HearsExit;
	if (!std::is_same_v<decltype(&T::Click), Pointer>) hears |= Component::HearsClick;
	if (!std::is_same_v<decltype(&T::DragBegin), Pointer>) hears |= Component::HearsDragBegin;
	if (!std::is_same_v<decltype(&T::Drag), Pointer>) hears |= Component::HearsDrag;
	if (!std::is_same_v<decltype(&T::DragEnd), Pointer>) hears |= Component::HearsDragEnd;
	if (!std::is_same_v<decltype(&T::Wheel), Pointer>) hears |= Component::HearsWheel;
	if (!std::is_same_v<decltype(&T::Covers), Hit>) hears |= Component::HearsCovers;
	if (!std::is_same_v<decltype(&T::Admits), Hit>) hears |= Component::HearsAdmits;
	if (!std::is_same_v<decltype(&T::NaturalWidth), Size>) hears |= Component::HasNaturalSize;
	if (!std::is_same_v<decltype(&T::Draw), Drawing>) hears |= Component::HearsDraw;
	if (!std::is_same_v<decltype(&T::DrawEnd), Drawing>) hears |= Component::HearsDrawEnd;
	return hears;
}

template<class T>
const ComponentType &TypeOf() {
	static constexpr bool HasFields = requires(T &t) { t.VisitFields([](const char *, auto &) {}); };
	static const ComponentType type{
		[] { return std::unique_ptr<Component>(new T()); }, // make_unique<T> is slow to compile, for every T
		[](Component &from, Component &to) {
			if constexpr (HasFields) T::CopyFields(static_cast<T &>(from), static_cast<T &>(to));
		},
		[](Component &component, std::string_view field, std::string_view text) {
			if constexpr (HasFields) return SetField(static_cast<T &>(component), field, text);
			else return false;
		},
		HeardBy<T>(),
	};
	return type;
}
