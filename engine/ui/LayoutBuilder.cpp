/*
 * Turns a tree of markup into nodes with components, fields and places. Build handles one element
 * and then calls itself for the child elements, so a parent is complete before its children are
 * made. Within an element the order matters: components come first, then their fields, then
 * SetPlace, which asks the finished components for a sprite or a natural size. What can't be read
 * goes to the complaints with its place in the markup, and building goes on.
 */
#include "engine/ui/LayoutBuilder.h"

#include "engine/base/Texts.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Image.h"
#include "engine/ui/Theme.h"

#include <algorithm>
#include <optional>

namespace {

/// Attributes that belong to the node itself; all others are fields of its components.
constexpr std::string_view OwnWords[] = {"name", "tag",    "hidden", "left",   "right", "x",     "width",
                                         "top",  "bottom", "y",      "height", "pivot", "scale", "angle"};

/// A distance such as "20", "50%" or "50%-8": a part of the parent's box and canvas units.
struct Offset {
	// The part is a fraction of the parent's length, so 50% is 0.5. Both halves are reckoned
	// separately, because the parent's length isn't needed here.
	float part = 0, units = 0;
	Offset operator+(Offset o) const { return {part + o.part, units + o.units}; }
	Offset operator-(Offset o) const { return {part - o.part, units - o.units}; }
	Offset operator*(float f) const { return {part * f, units * f}; }
};

// "50%-8" gives a part of 0.5 and -8 units, "20" gives only units. Empty if either number can't be
// read.
std::optional<Offset> ReadDistance(std::string_view text) {
	Offset distance;
	size_t percent = text.find('%');
	if (percent != std::string_view::npos) {
		auto part = ReadFloat(text.substr(0, percent));
		if (!part) return {};
		distance.part = *part / 100;
		text = text.substr(percent + 1);
		if (text.empty()) return distance;
	}
	auto units = ReadFloat(text);
	if (!units) return {};
	distance.units = *units;
	return distance;
}

/// Where a box lies along one axis of its parent, from its left or lower edge.
struct Extent {
	// Both ends are measured from the same lower edge; a distance from the far edge is turned
	// round as Whole minus distance.
	Offset begin, end;
	float pivot = 0.5f;
	bool fits = false; ///< as long as the content
};

// The attribute words for one axis, so that the same reckoning serves both. Upright begins at the
// bottom, as y grows upwards.
struct Axis {
	std::string_view first, last, middle, length;
};
constexpr Axis Across{"left", "right", "x", "width"}, Upright{"bottom", "top", "y", "height"};

} // namespace

void LayoutBuilder::AddComponent(Node &node, std::string_view name, const Markup::Place &place) {
	const ComponentType *type = FindComponentType(name);
	if (!type) {
		// Without the game an unknown name is passed over silently. Build notices by the unchanged
		// number of components that nothing was added.
		if (gameIsThere) complaints.Add(place, "there is no component " + std::string(name));
		return;
	}
	node.Add(*type);
}

bool LayoutBuilder::SetField(Component &component, const Markup::Attribute &attribute) {
	auto set = component.Type().setField;
	// The value is tried as it is written first; only if the field refuses it is it looked up as a
	// name in the theme.
	if (set(component, attribute.name, attribute.value)) return true;
	const std::string *named = theme.Named(attribute.value);
	return named && set(component, attribute.name, *named);
}

// The first component that accepts the attribute gets it, so the order in which they were added
// decides when two have a field of the same name.
void LayoutBuilder::SetField(Node &node, const Markup::Attribute &attribute) {
	for (auto &component : node.Components())
		if (SetField(*component, attribute)) return;
	complaints.Add(attribute.place, attribute.name + "=\"" + attribute.value + "\" is not understood here");
}

void LayoutBuilder::SetPlace(Node &node, const Markup &element) {
	auto image = node.Get<Image>();
	Vec2 own = image && image->sprite ? image->sprite->Size() : Vec2();
	bool natural = std::any_of(node.Components().begin(), node.Components().end(),
	                           [](auto &component) { return component->Hears(Component::HasNaturalSize); });

	// An unreadable distance is complained about and then counts as not given.
	auto read = [&](std::string_view name) -> std::optional<Offset> {
		const Markup::Attribute *word = element.Find(name);
		if (!word) return {};
		auto distance = ReadDistance(word->value);
		if (!distance) complaints.Add(word->place, std::string(name) + "=\"" + word->value + "\" is no distance");
		return distance;
	};
	auto extent = [&](const Axis &axis, float ownLength) {
		constexpr Offset Whole{1, 0}, Half{0.5f, 0};
		Extent result;
		auto first = read(axis.first), last = read(axis.last), middle = read(axis.middle);
		std::string_view length = element.Get(axis.length);
		// Two edges settle the box; length and middle are not used then. left="10" right="20" runs
		// from 10 units to the whole less 20.
		if (first && last) {
			result.begin = *first, result.end = Whole - *last;
			return result;
		}
		Offset size;
		// Without a length, a node that has neither a picture's size nor a natural one fills its
		// parent too. The middle then shifts both ends alike.
		if (length == "fill" || (length.empty() && !natural && ownLength <= 0)) {
			result.begin = first.value_or(Offset()), result.end = Whole - last.value_or(Offset());
			if (middle) result.begin = result.begin + *middle, result.end = result.end + *middle;
			return result;
		}
		// The length is the picture's own, or 0 for want of one; with a natural size FitSize is
		// asked for below.
		if (length == "fit" || length.empty()) {
			size.units = ownLength;
			result.fits = natural;
		} else
			size = read(axis.length).value_or(Offset{0, ownLength});
		if (first)
			result.begin = *first, result.end = *first + size;
		else if (last)
			result.end = Whole - *last, result.begin = result.end - size;
		else
			result.begin = Half + middle.value_or(Offset()) - size * 0.5f, result.end = result.begin + size;
		// What grows with its content keeps the edge that was given.
		if (result.fits) result.pivot = first ? 0 : last ? 1 : 0.5f;
		return result;
	};
	Vec2 ratio = own;
	// A picture that is given one length keeps its shape.
	if (own.x > 0 && own.y > 0 && !natural) {
		// A picture of 200 by 100 with width="50" gets a height of 100 * 50 / 200 = 25.
		auto width = ReadFloat(element.Get("width")), height = ReadFloat(element.Get("height"));
		if (width && !height) ratio.y = own.y * *width / own.x;
		if (height && !width) ratio.x = own.x * *height / own.y;
	}
	Extent x = extent(Across, ratio.x), y = extent(Upright, ratio.y);

	node.pivot = {x.pivot, y.pivot};
	if (const auto *pivot = element.Find("pivot"); pivot && !FromText(pivot->value, node.pivot))
		complaints.Add(pivot->place, "pivot=\"" + pivot->value + "\" is no point");
	node.anchorMin = {x.begin.part, y.begin.part};
	node.anchorMax = {x.end.part, y.end.part};
	// The units left over between the anchors. For left="10" right="20" the anchors are 0 and 1
	// and the size is 10 under -20, so -30.
	node.size = {x.end.units - x.begin.units, y.end.units - y.begin.units};
	// Has to follow the reading of the pivot, as it says where the pivot lies: with 0.5 in that
	// example, 10 - 15 = -5.
	node.offset = Vec2{x.begin.units, y.begin.units} + node.pivot * node.size;
	if (!x.fits && !y.fits) return;
	auto fit = node.Get<FitSize>();
	if (!fit) fit = node.Add<FitSize>();
	// Only ever switches on, so an axis that the markup has already set on a FitSize stays set.
	fit->wide |= x.fits;
	fit->high |= y.fits;
}

void LayoutBuilder::Build(Node &node, const Markup &element) {
	node.name = element.Get("name");
	node.tag = element.Get("tag");
	if (element.tag != "node") {
		std::string component = element.tag;
		// The element "image" names the component "Image".
		component[0] = char(component[0] - 'a' + 'A');
		if (FindComponentType(component))
			AddComponent(node, component, element.place);
		else
			complaints.Add(element.place, "there is no element <" + element.tag + ">");
	}
	for (const Markup &child : element.children) {
		// A component child sets fields on the component of that type if the node has one already,
		// such as the one from the element's own tag; otherwise it is added first.
		if (!child.IsComponent()) continue;
		const ComponentType *type = FindComponentType(child.tag);
		Component *component = nullptr;
		for (auto &own : node.Components())
			if (&own->Type() == type) component = own.get();
		if (!component) {
			size_t before = node.Components().size();
			AddComponent(node, child.tag, child.place);
			if (node.Components().size() == before) continue;
			component = node.Components().back().get();
		}
		for (const auto &attribute : child.attributes)
			if (!SetField(*component, attribute))
				complaints.Add(attribute.place,
				               child.tag + " does not understand " + attribute.name + "=\"" + attribute.value + "\"");
	}
	// Waits until the component children are done, so that an attribute can reach their components
	// as well.
	for (const auto &attribute : element.attributes)
		if (std::find(std::begin(OwnWords), std::end(OwnWords), attribute.name) == std::end(OwnWords))
			SetField(node, attribute);

	SetPlace(node, element);
	if (const auto *scale = element.Find("scale")) {
		Vec2 factors;
		if (FromText(scale->value, factors))
			node.scale = {factors.x, factors.y, 1};
		else
			complaints.Add(scale->place, "scale=\"" + scale->value + "\" is no number");
	}
	if (const auto *angle = element.Find("angle"); angle && !FromText(angle->value, node.angles.z))
		complaints.Add(angle->place, "angle=\"" + angle->value + "\" is no number");
	if (const auto *hidden = element.Find("hidden")) {
		bool yes = false;
		if (!FromText(hidden->value, yes)) complaints.Add(hidden->place, "hidden is true or false");
		// Runs whenever the attribute is there, so hidden="false" shows the node expressly.
		node.Show(!yes);
	}
	for (const Markup &child : element.children)
		if (!child.IsComponent()) Build(*node.AddChild(""), child);
}
