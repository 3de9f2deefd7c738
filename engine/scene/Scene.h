#pragma once

#include "engine/scene/Node.h"

#include <vector>

class Painter;

/// The one tree of everything that lives, and the stages of its frames.
class Scene {
public:
	static NodeRef Root();
	/// By an absolute path: "Canvas/GuidePanel".
	static NodeRef Find(std::string_view path) { return Root()->Child(path); }
	/// All live components of a class.
	template<class T>
	static std::vector<Ref<T>> All() {
		auto found = Root()->All<T>();
		std::erase_if(found, [](auto &component) { return !component->Active(); });
		return found;
	}

	/// The stages, called by the engine in this order.
	static void FixedFrames();
	static void Frames(); ///< first-frame steps, then per-frame steps
	static void LateFrames();
	static void Arrange();
	static void Removals();
	/// Tells, while measuring or arranging, that a size changed on which others may depend.
	static void Resized();

	/// The topmost node that takes a tap at that point of the scene.
	static NodeRef Hit(Vec2 world);

	/// Draws the tree, or one node alone; `place` leads from its parent's units to the screen's pixels.
	static void Draw(Painter &painter, const Matrix &place);
	static void Draw(Painter &painter, const Matrix &place, Node &node);

	/// Removes everything. The next use begins a new scene.
	static void End();

private:
	friend class Node;
	friend class Component;
	struct State;
	static State &Now();
	static void Enter(Component &component);
	static void Leave(Component &component);
	static void Doom(Node &node, float afterSeconds);
	static void Doom(Component &component);
	static void FirstFrames();
	static void Destroy(Node &node);
	static void TellRemoved(Node &node);
	static void Measure(Node &node);
	static void Arrange(Node &node);
	static NodeRef Hit(const Matrix &parent, Vec2 parentSize, Vec2 parentPivot, Node &node, Vec2 world);
	static void DrawTree(Painter &painter, const Matrix &parent, Vec2 parentSize, Vec2 parentPivot, Node &node);
};
