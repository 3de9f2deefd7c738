/*
 * Holds the scene tree and takes it through the stages of a frame. Components enter one list for
 * each frame notification they hear, and the frame stages walk those lists; measuring, arranging,
 * hit tests and drawing walk the tree itself. A component that leaves only blanks its entry, and
 * doomed nodes and dropped components wait in queues until Removals frees them and closes the
 * gaps. All of this sits in one State, made on first use and discarded by End.
 */
#include "engine/scene/Scene.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/scene/Clock.h"

#include <algorithm>

namespace {

constexpr int MostPasses = 4;      ///< of measuring and arranging in one frame
constexpr int MostFixedSteps = 10; ///< in one frame; a longer pause is skipped

/// Components that hear one notification. One that leaves while the list is walked leaves a gap, closed later.
struct Listeners {
	std::vector<Component *> components;
	bool gaps = false;
};
enum List { Newcomers, EachFrame, EachLateFrame, EachFixedFrame, ListCount };
// Entry i is the notification for list i, so both keep the same order; a component's `slots` use
// that index too.
constexpr unsigned Heard[ListCount] = {Component::HearsFirstFrame, Component::HearsFrame, Component::HearsLateFrame,
	Component::HearsFixedFrame};

struct Doomed {
	NodeRef node;
	double at; ///< game time
};

} // namespace

struct Scene::State {
	Listeners lists[ListCount];
	std::vector<Doomed> doomed;
	std::vector<Ref<Component>> dropped;
	double fixedTime = 0;
	bool resized = false;
	std::unique_ptr<Node> root = std::make_unique<Node>("Scene");
};

static Global<std::shared_ptr<void>> current;

Scene::State &Scene::Now() {
	if (!*current) {
		auto state = std::make_shared<State>();
		state->root->live = true;
		current = state;
	}
	return *static_cast<State *>((*current).get());
}

NodeRef Scene::Root() { return Now().root.get(); }

// A slot of 0 or more means the component is already in that list, so entering twice adds nothing.
// One already started stays out of the newcomers, or its first frame would come again.
void Scene::Enter(Component &component) {
	State &state = Now();
	for (int list = 0; list < ListCount; list++) {
		if (!component.Hears(Heard[list]) || component.slots[list] >= 0) continue;
		if (list == Newcomers && component.started) continue;
		component.slots[list] = int(state.lists[list].components.size());
		state.lists[list].components.push_back(&component);
	}
}

// Blanks the entry instead of erasing it, so a walk in progress keeps its index and the slots of
// the others stay right.
void Scene::Leave(Component &component) {
	for (int list = 0; list < ListCount; list++) {
		if (component.slots[list] < 0) continue;
		Listeners &listeners = Now().lists[list];
		listeners.components[component.slots[list]] = nullptr;
		listeners.gaps = true;
		component.slots[list] = -1;
	}
}

/// Calls one notification of every listener that was there when the stage began.
template<void (Component::*notification)()>
static void Tell(Listeners &listeners, const char *what) {
	// Entries are reached by index because a component that enters during a call may make the
	// vector reallocate; it is first told in the next round.
	for (size_t i = 0, count = listeners.components.size(); i < count; i++) {
		Component *component = listeners.components[i];
		if (!component) continue;
		try {
			(component->*notification)();
		} catch (...) {
			ReportException(component->node->Path() + ", " + what, true);
		}
	}
}

void Scene::FirstFrames() {
	Listeners &listeners = Now().lists[Newcomers];
	// The size is read anew each time, so components that enter during a first frame have theirs
	// in the same pass.
	for (size_t i = 0; i < listeners.components.size(); i++) {
		Component *component = listeners.components[i];
		if (!component) continue;
		// Taken off the list and marked as started before the call: leaving during FirstFrame then
		// finds no slot to blank, and one that throws is not tried again.
		listeners.components[i] = nullptr;
		component->slots[Newcomers] = -1;
		component->started = true;
		try {
			component->FirstFrame();
		} catch (...) {
			ReportException(component->node->Path() + ", before its first frame");
		}
	}
	listeners.components.clear();
	listeners.gaps = false;
}

void Scene::FixedFrames() {
	State &state = Now();
	// With 0.4 of a step left over and 2.3 steps of new time, two steps run and 0.7 stays for the
	// next frame. After a pause of 50 steps the sum is cut to 10.
	state.fixedTime = std::min(state.fixedTime + Clock::Step(), double(MostFixedSteps) * Clock::FixedStep);
	while (state.fixedTime >= Clock::FixedStep) {
		state.fixedTime -= Clock::FixedStep;
		FirstFrames();
		Tell<&Component::FixedFrame>(state.lists[EachFixedFrame], "in a fixed step");
	}
}

void Scene::Frames() {
	FirstFrames();
	Tell<&Component::Frame>(Now().lists[EachFrame], "in a frame");
}

void Scene::LateFrames() {
	FirstFrames();
	Tell<&Component::LateFrame>(Now().lists[EachLateFrame], "late in a frame");
}

// Children come first, so a component measures with the results from below it; Arrange goes from
// parent to child instead. A branch whose `heardBelow` lacks the flag is skipped whole.
void Scene::Measure(Node &node) {
	if (!(node.heardBelow & Component::HearsMeasure)) return;
	for (auto &child : node.children)
		if (child->live && !child->dying) Measure(*child);
	if (!(node.hears & Component::HearsMeasure)) return;
	for (auto &component : node.components)
		if (component->active && component->Hears(Component::HearsMeasure)) component->Measure();
}

void Scene::Arrange(Node &node) {
	if (!(node.heardBelow & Component::HearsArrange)) return;
	if (node.hears & Component::HearsArrange)
		for (auto &component : node.components)
			if (component->active && component->Hears(Component::HearsArrange)) component->Arrange();
	for (auto &child : node.children)
		if (child->live && !child->dying) Arrange(*child);
}

void Scene::Arrange() {
	Node &root = *Now().root;
	Guarded("arranging the scene", [&] {
		// What a parent does to a width can change heights in it, so it takes a second pass where sizes changed.
		for (int pass = 0; pass < MostPasses; pass++) {
			// Cleared before each pass, so only a change made during that pass asks for another.
			Now().resized = false;
			Measure(root);
			Arrange(root);
			if (!Now().resized) break;
		}
	});
}

void Scene::Resized() { Now().resized = true; }

NodeRef Scene::Hit(Vec2 world) { return Hit({}, {}, {}, *Now().root, world); }

// Tries the last child first, as it is drawn on top, and the node itself after its children. One
// active component that does not admit the point shuts out the whole subtree; a node where none
// covers it lets the tap through to what lies behind.
NodeRef Scene::Hit(const Matrix &parent, Vec2 parentSize, Vec2 parentPivot, Node &node, Vec2 world) {
	if (!node.live || node.scale.x == 0 || node.scale.y == 0) return {};
	Matrix place = parent * node.ToParent(parentSize, parentPivot);
	auto all = [&](unsigned hears, auto &&says) {
		if (!(node.hears & hears)) return true;
		Vec2 point = place.Inverse().Apply(world);
		return std::all_of(node.components.begin(), node.components.end(), [&](auto &component) {
			return !component->active || !component->Hears(hears) || says(*component, point);
		});
	};
	if (!all(Component::HearsAdmits, [](Component &component, Vec2 point) { return component.Admits(point); }))
		return {};
	Vec2 size = (node.anchorMax - node.anchorMin) * parentSize + node.size;
	for (size_t i = node.children.size(); i-- > 0;)
		if (NodeRef hit = Hit(place, size, node.pivot, *node.children[i], world)) return hit;
	bool isFree = all(Component::HearsCovers, [](Component &component, Vec2 point) { return !component.Covers(point); });
	return isFree ? NodeRef() : NodeRef(&node);
}

void Scene::Draw(Painter &painter, const Matrix &place) { DrawTree(painter, place, {}, {}, *Now().root); }

void Scene::Draw(Painter &painter, const Matrix &place, Node &node) {
	Vec2 size = node.parent ? node.parent->Size() : Vec2(), pivot = node.parent ? node.parent->pivot : Vec2();
	DrawTree(painter, place, size, pivot, node);
}

void Scene::DrawTree(Painter &painter, const Matrix &parent, Vec2 parentSize, Vec2 parentPivot, Node &node) {
	if (!node.shown || node.scale.x == 0 || node.scale.y == 0) return;
	Matrix place = parent * node.ToParent(parentSize, parentPivot);
	auto draw = [&](unsigned hears, void (Component::*notification)(Painter &, const Matrix &)) {
		if (!(node.hears & hears)) return;
		for (auto &component : node.components) {
			if (!component->active || !component->Hears(hears)) continue;
			try {
				(component.get()->*notification)(painter, place);
			} catch (...) {
				ReportException(node.Path() + ", when drawn", true);
			}
		}
	};
	draw(Component::HearsDraw, &Component::Draw);
	if (!node.children.empty()) {
		// Anchors 0 and 1 in a parent 200 wide, with a size of -20, give a width of 180.
		Vec2 size = (node.anchorMax - node.anchorMin) * parentSize + node.size;
		for (auto &child : node.children) DrawTree(painter, place, size, node.pivot, *child);
	}
	draw(Component::HearsDrawEnd, &Component::DrawEnd);
}

// A delayed removal does not mark the node as dying, so it can be doomed again. After a delay of 5
// and then one of 0, the second entry removes it this frame, and the first, its NodeRef now empty,
// is discarded.
void Scene::Doom(Node &node, float afterSeconds) {
	if (node.dying) return;
	node.dying = afterSeconds <= 0;
	Now().doomed.push_back({&node, Clock::Game() + std::max(afterSeconds, 0.0f)});
}

void Scene::Doom(Component &component) { Now().dropped.emplace_back(&component); }

// `created` is cleared before the call, so a component is not told twice. The loops go by index so
// that they hold if Removed adds components or children.
void Scene::TellRemoved(Node &node) {
	for (size_t i = 0; i < node.components.size(); i++) {
		Component &component = *node.components[i];
		if (!component.created) continue;
		component.created = false;
		Guarded(node.name + ", when removed", [&] { component.Removed(); });
	}
	for (size_t i = 0; i < node.children.size(); i++) TellRemoved(*node.children[i]);
}

// Removed runs while the node still hangs in the tree; the subtree is freed when `gone` leaves
// scope.
void Scene::Destroy(Node &node) {
	node.dying = true;
	node.Sleep();
	TellRemoved(node);
	auto gone = node.Detach();
}

void Scene::Removals() {
	State &state = Now();
	// What is removed may remove more, which then goes in the same frame.
	for (size_t i = 0; i < state.doomed.size(); i++) {
		Doomed next = state.doomed[i];
		if (next.node && next.at > Clock::Game()) continue;
		state.doomed[i].node = {};
		if (next.node && next.node->parent) Destroy(*next.node);
	}
	std::erase_if(state.doomed, [](const Doomed &doomed) { return !doomed.node; });

	for (size_t i = 0; i < state.dropped.size(); i++) {
		// Empty if the component went with its node above, or was dropped twice.
		Ref<Component> component = state.dropped[i];
		if (!component) continue;
		Node &node = *component->node;
		component->StopAll();
		if (component->created) Guarded(node.Path() + ", when removed", [&] { component->Removed(); });
		std::erase_if(node.components, [&](auto &owned) { return owned.get() == component.Get(); });
	}
	state.dropped.clear();

	// Closing gaps moves entries, so slots are renumbered: A, gap, B becomes A, B, and B's slot
	// goes from 2 to 1.
	for (int list = 0; list < ListCount; list++) {
		Listeners &listeners = state.lists[list];
		if (!listeners.gaps) continue;
		std::erase(listeners.components, nullptr);
		for (size_t i = 0; i < listeners.components.size(); i++) listeners.components[i]->slots[list] = int(i);
		listeners.gaps = false;
	}
}

void Scene::End() {
	if (!*current) return;
	State &state = Now();
	// The state stays in place until the tree is empty, because a component that leaves on the way
	// out calls Now(), which would otherwise begin a new scene.
	state.root->Sleep();
	TellRemoved(*state.root);
	state.root->children.clear();
	state.root->components.clear();
	(*current).reset();
}
