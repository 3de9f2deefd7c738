/*
 * Keeps a tree in which a parent owns its children and components. Sizes and places are worked out
 * on demand by climbing the tree, since they depend on the parent's size. Being live spreads from
 * a parent to its shown children: changes of visibility or parent pass through Wake and Sleep,
 * which walk down, notify components and enter them in the scene's lists or take them out. Removal
 * is handed to the scene.
 */
#include "engine/scene/Node.h"

#include "engine/base/Report.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

static void Tell(Component &component, const char *what, void (Component::*notification)()) {
	try {
		(component.*notification)();
	} catch (...) {
		ReportException(component.node->Path() + ", " + what);
	}
}

Node::Node(std::string name) : name(std::move(name)) {}

Node::~Node() = default;

// Place

Vec2 Node::Size() const {
	Vec2 stretch = anchorMax - anchorMin;
	// Between spread anchors the size counts on top of the parent's share: anchors 0 to 1 in a
	// parent 100 wide with size -20 give 80.
	if (stretch == Vec2() || !parent) return size;
	return stretch * parent->Size() + size;
}

void Node::SetSize(Vec2 to) {
	Vec2 stretch = anchorMax - anchorMin;
	size = stretch == Vec2() || !parent ? to : to - stretch * parent->Size();
}

Rect Node::Box() const {
	Vec2 whole = Size();
	return {-pivot.x * whole.x, -pivot.y * whole.y, whole.x, whole.y};
}

void Node::Stretch(float inset) {
	anchorMin = {0, 0};
	anchorMax = {1, 1};
	size = {-2 * inset, -2 * inset};
	// Shifts the pivot so that both edges keep the inset: with pivot 0 and inset 10 the size is
	// -20 and the offset 10.
	offset = (pivot - Vec2{0.5f, 0.5f}) * size;
}

/// The point of the parent, measured from its pivot, that the offset counts from.
static Vec2 AnchorPoint(const Node &node, Vec2 parentSize, Vec2 parentPivot) {
	return (node.anchorMin + (node.anchorMax - node.anchorMin) * node.pivot - parentPivot) * parentSize;
}

Vec3 Node::LocalPos() const {
	Vec2 place = parent ? AnchorPoint(*this, parent->Size(), parent->pivot) + offset : offset;
	return {place.x, place.y, depth};
}

void Node::SetLocalPos(Vec3 place) {
	offset = parent ? Vec2(place) - AnchorPoint(*this, parent->Size(), parent->pivot) : Vec2(place);
	depth = place.z;
}

Matrix Node::ToParent(Vec2 parentSize, Vec2 parentPivot) const {
	Vec2 place = parent ? AnchorPoint(*this, parentSize, parentPivot) + offset : offset;
	float x = scale.x, y = scale.y;
	// A turn about an axis in the plane is seen as a narrowing, and as mirrored from behind.
	constexpr float Radians = std::numbers::pi_v<float> / 180;
	if (angles.y != 0) x *= std::cos(angles.y * Radians);
	if (angles.x != 0) y *= std::cos(angles.x * Radians);
	if (angles.z == 0) return {x, 0, 0, y, place.x, place.y};
	float c = std::cos(angles.z * Radians), s = std::sin(angles.z * Radians);
	return {c * x, s * x, -s * y, c * y, place.x, place.y};
}

Matrix Node::ToParent() const {
	return parent ? ToParent(parent->Size(), parent->pivot) : ToParent({}, {});
}

Matrix Node::ToWorld() const {
	return parent ? parent->ToWorld() * ToParent() : ToParent();
}

Vec3 Node::WorldPos() const {
	Matrix place = ToWorld();
	float z = 0;
	for (const Node *node = this; node; node = node->parent) z += node->depth;
	return {place.tx, place.ty, z};
}

void Node::SetWorldPos(Vec3 place) {
	Vec2 local = parent ? parent->ToWorld().Inverse().Apply(place) : Vec2(place);
	float z = place.z;
	for (const Node *node = parent; node; node = node->parent) z -= node->depth;
	SetLocalPos({local.x, local.y, z});
}

// Showing

void Node::Show(bool on) {
	if (shown == on) return;
	shown = on;
	if (!on) Sleep();
	else if (parent && parent->live) Wake();
}

void Node::Wake() {
	if (live) return;
	live = true;
	// Whatever runs here may add, hide and move; nothing is freed before the end of the frame.
	for (size_t i = 0; i < components.size() && live; i++) Bring(*components[i]);
	// A copy of the list, because a waking child may add, remove or reorder siblings; the checks
	// below leave out those that have moved elsewhere meanwhile.
	std::vector<Node *> now;
	now.reserve(children.size());
	for (auto &child : children) now.push_back(child.get());
	for (Node *child : now)
		if (live && child->parent == this && child->shown) child->Wake();
}

void Node::Sleep() {
	if (!live) return;
	live = false;
	for (size_t i = 0; i < components.size(); i++) {
		Component &component = *components[i];
		if (component.active) SetActive(component, false);
		// A disabled component is not active but may still have tasks from before, so this does
		// not depend on the line above.
		if (component.ranTasks) component.StopAll();
	}
	std::vector<Node *> now;
	now.reserve(children.size());
	for (auto &child : children) now.push_back(child.get());
	for (Node *child : now)
		if (child->parent == this) child->Sleep();
}

void Node::Bring(Component &component) {
	if (!component.created) {
		// Set before the call, so that a nested Bring does not run Created again. Whether to show
		// it is tested only afterwards, because Created may hide the node or disable the
		// component.
		component.created = true;
		Tell(component, "when created", &Component::Created);
	}
	if (live && component.enabled && !component.active && !component.dying) SetActive(component, true);
}

void Node::SetActive(Component &component, bool on) {
	if (component.active == on) return;
	// The flag and the scene's lists change before the notification, so a handler that turns the
	// component back again finds a settled state.
	component.active = on;
	if (on) Scene::Enter(component);
	else Scene::Leave(component);
	if (on) Tell(component, "when shown", &Component::Shown);
	else Tell(component, "when hidden", &Component::Hidden);
}

// The tree

NodeRef Node::Child(std::string_view path) const {
	// A child without a name is passed through: the whole path is looked up inside it. The first
	// child with the right name decides, even if the rest of the path leads nowhere there.
	size_t slash = path.find('/');
	std::string_view first = path.substr(0, slash);
	for (auto &child : children) {
		if (child->name == first) {
			if (slash == std::string_view::npos) return child.get();
			return child->Child(path.substr(slash + 1));
		}
		if (!child->name.empty()) continue;
		if (auto found = child->Child(path)) return found;
	}
	return {};
}

NodeRef Node::Child(int index) const {
	return index >= 0 && index < Count() ? children[index].get() : nullptr;
}

std::vector<NodeRef> Node::Children() const {
	std::vector<NodeRef> result;
	result.reserve(children.size());
	for (auto &child : children) result.emplace_back(child.get());
	return result;
}

// A shown child that was live under its old parent stays so under a live one, without Hidden or
// Shown; under one that is not live it is put to sleep.
Node &Node::Attach(std::unique_ptr<Node> child) {
	Node &added = *child;
	added.parent = this;
	Hear(added.heardBelow);
	children.push_back(std::move(child));
	if (!added.shown) return added;
	if (live) added.Wake();
	else added.Sleep();
	return added;
}

// Needs a parent. The caller gets the ownership, and the node keeps its live state, which Attach
// then settles.
std::unique_ptr<Node> Node::Detach() {
	auto &siblings = parent->children;
	auto at = std::find_if(siblings.begin(), siblings.end(), [this](auto &node) { return node.get() == this; });
	auto self = std::move(*at);
	siblings.erase(at);
	parent = nullptr;
	return self;
}

NodeRef Node::AddChild(std::string name) { return &Attach(std::make_unique<Node>(std::move(name))); }

bool Node::Inside(const Node &other) const {
	for (const Node *node = this; node; node = node->parent)
		if (node == &other) return true;
	return false;
}

int Node::Order() const {
	if (!parent) return 0;
	for (int i = 0; i < parent->Count(); i++)
		if (parent->children[i].get() == this) return i;
	return 0;
}

void Node::SetOrder(int order) {
	if (!parent) return;
	auto &siblings = parent->children;
	int from = Order(), to = std::clamp(order, 0, int(siblings.size()) - 1);
	// Moves one entry and keeps the order of the rest: from 0 to 2 turns A B C into B C A.
	if (from < to) std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
	else std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
}

void Node::MoveTo(NodeRef target, bool keepPlace) {
	Node &to = target ? *target : *Scene::Root();
	if (!parent || to.Inside(*this)) {
		ReportError(Path() + " cannot be moved to " + to.Path());
		return;
	}
	Vec3 place = WorldPos();
	Matrix before = parent->ToWorld(), after = to.ToWorld();
	auto self = Detach();
	to.Attach(std::move(self));
	if (!keepPlace) return;
	SetWorldPos(place);
	float factor = std::hypot(after.a, after.b);
	// Makes up for the parents' different scales, measured on their x axes: from a parent at 2 to
	// one at 4 the scale is halved.
	if (factor > 0) scale = scale * (std::hypot(before.a, before.b) / factor);
}

// The copy has no parent and is not live, so nothing is notified while it is built; Created runs
// once it wakes under a live parent, with the fields already copied.
std::unique_ptr<Node> Node::Copy() const {
	auto copy = std::make_unique<Node>(name);
	copy->tag = tag;
	copy->anchorMin = anchorMin;
	copy->anchorMax = anchorMax;
	copy->pivot = pivot;
	copy->offset = offset;
	copy->size = size;
	copy->depth = depth;
	copy->scale = scale;
	copy->angles = angles;
	copy->shown = shown;
	copy->components.reserve(components.size());
	for (auto &component : components) {
		if (component->dying) continue;
		Component &added = *copy->Add(*component->type);
		added.enabled = component->enabled;
		component->type->copyFields(*component, added);
	}
	copy->children.reserve(children.size());
	for (auto &child : children)
		if (!child->dying) copy->Attach(child->Copy());
	return copy;
}

NodeRef Node::Clone(NodeRef to) const { return &(to ? to : Scene::Root())->Attach(Copy()); }

void Node::Remove(float afterSeconds) { Scene::Doom(*this, afterSeconds); }

// Components

Ref<Component> Node::Add(const ComponentType &type) {
	auto component = type.make();
	Component &added = *component;
	added.type = &type;
	added.node = this;
	hears |= type.hears;
	Hear(type.hears);
	components.push_back(std::move(component));
	// Type, node and hearing must be set by now, because Created may run inside this call and use
	// them.
	if (live) Bring(added);
	return &added;
}

// Whatever a node has heard below it, its parents have too, so the climb may end at the first one
// that has all the bits.
void Node::Hear(unsigned what) {
	for (Node *node = this; node && (node->heardBelow & what) != what; node = node->parent) node->heardBelow |= what;
}

void Node::Doom(Component &component) {
	if (component.dying) return;
	// Set first, so that a Hidden handler cannot make it active again.
	component.dying = true;
	SetActive(component, false);
	Scene::Doom(component);
}

bool Node::Hears(unsigned what) const {
	if (!(hears & what)) return false;
	for (auto &component : components)
		if (component->active && component->Hears(what)) return true;
	return false;
}

void Node::AddTo(std::vector<Ref<Component>> &found, bool (*is)(Component &)) const {
	for (auto &component : components)
		if (!component->dying && is(*component)) found.emplace_back(component.get());
	for (auto &child : children) child->AddTo(found, is);
}

NodeRef Node::At(std::string_view path) {
	if (auto found = Child(path)) return found;
	ReportMissing("child", path);
	auto &standIn = standIns[std::string(path)];
	if (!standIn) standIn = std::make_unique<Node>(std::string(path));
	return standIn.get();
}

Component &Node::StandIn(std::string_view path, const std::type_info &name, const ComponentType &type) {
	ReportMissing(ReadableName(name), path);
	auto &standIn = standIns[std::string(path)];
	if (!standIn) standIn = std::make_unique<Node>(std::string(path));
	for (auto &component : standIn->components)
		if (component->type == &type && !component->dying) return *component;
	return *standIn->Add(type);
}

void Node::ReportMissing(std::string_view what, std::string_view path) const {
	ReportOnce(Path() + " has no " + std::string(what) + " at \"" + std::string(path) + "\"");
}

std::string Node::Path() const {
	// Leaves out the root and nameless nodes: B in a nameless node in A, itself under the root,
	// gives "A/B".
	if (!parent || !parent->parent) return name;
	return name.empty() ? parent->Path() : parent->Path() + "/" + name;
}
