/*
 * Sizes and places nodes by their content, their siblings or the canvas. Line and Grid work out a
 * box for each shown child, counted from the upper left with y down, and Put turns it into
 * anchors' terms. FitSize asks the components of its node for their natural size, to which Line
 * and Grid answer from the same children. FitCanvas and KeepOnCanvas correct their own node and
 * remember what they did, so that they can take it back. Group and Mask set a state of the painter
 * in Draw and undo it in DrawEnd.
 */
#include "engine/ui/Arrangement.h"

#include "engine/base/Texts.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

// Axis 0 is x and 1 is y, so that Line needs one piece of code for rows and columns.
static float &Part(Vec2 &v, int axis) { return axis == 0 ? v.x : v.y; }
static float Part(const Vec2 &v, int axis) { return axis == 0 ? v.x : v.y; }
static float Before(const Edges &edges, int axis) { return axis == 0 ? edges.left : edges.top; }
static float Both(const Edges &edges, int axis) {
	return axis == 0 ? edges.left + edges.right : edges.top + edges.bottom;
}
static bool Stretched(const Node &node, int axis) {
	return axis == 0 ? node.anchorMin.x != node.anchorMax.x : node.anchorMin.y != node.anchorMax.y;
}

// Hidden and dying children take up no room and leave no gap. The pointers do not own the nodes,
// so use them at once and do not keep them.
std::vector<Node *> Arrangement::Arranged() const {
	std::vector<Node *> children;
	children.reserve(node->Count());
	for (int i = 0; i < node->Count(); i++) {
		Node *child = node->Child(i).Get();
		if (child->Shown() && !child->Dying()) children.push_back(child);
	}
	return children;
}

void Arrangement::Put(Node &child, Vec2 box, Vec2 corner, Vec2 size) {
	Vec2 stretch = child.anchorMax - child.anchorMin;
	// A node's size is what it has beyond the span of its anchors: 200 wide in a box of 300 with
	// anchors at 0 and 1 is stored as -100.
	Vec2 grown = size - stretch * box;
	if (grown != child.size) {
		child.size = grown;
		Scene::Resized();
	}
	// Turns y upwards, from the box's lower edge. In a box 200 × 100, a child of 50 × 20 at corner
	// (10, 10) with its pivot in the middle has that pivot at (35, 80); with both anchors at 0.5
	// its offset becomes (-65, 30).
	Vec2 pivot{corner.x + child.pivot.x * size.x, box.y - corner.y - (1 - child.pivot.y) * size.y};
	child.offset = pivot - (child.anchorMin + stretch * child.pivot) * box;
}

// Adds up sizes and gaps along the line and takes the largest across it. Stretched children count
// as 0, since they only take what is left; without children the padding remains.
float Line::NaturalLength(int axis) const {
	float length = 0;
	auto children = Arranged();
	for (Node *child : children) {
		float own = Stretched(*child, axis) ? 0 : Part(child->size, axis);
		length = axis == along ? length + own : std::max(length, own);
	}
	if (axis == along && children.size() > 1) length += Part(gap, along) * float(children.size() - 1);
	return length + Both(padding, axis);
}

void Line::Arrange() {
	auto children = Arranged();
	if (children.empty()) return;
	const int across = 1 - along;
	const float between = Part(gap, along);
	Vec2 box = node->Size(), room{box.x - Both(padding, 0), box.y - Both(padding, 1)};

	// What gaps and children of fixed size leave free. With 300 of room, a gap of 10 and children
	// of 50, 70 and one stretched, that is 300 - 20 - 120 = 160, all for the stretched one.
	float left = Part(room, along) - between * float(children.size() - 1);
	int stretched = 0;
	for (Node *child : children) {
		if (Stretched(*child, along))
			stretched++;
		else
			left -= Part(child->size, along);
	}
	// When the fixed children already overflow, stretched ones shrink to 0 and not below.
	float share = stretched > 0 ? std::max(0.0f, left / float(stretched)) : 0;

	Vec2 factors = ToFactors(align);
	factors.y = 1 - factors.y; // counted from the top
	Vec2 corner;
	// Stretched children use up the free room, so alignment along the line matters only without
	// them. If left is negative, a centred line juts out equally at both ends.
	Part(corner, along) = Before(padding, along) + (stretched > 0 ? 0 : left * Part(factors, along));
	for (Node *child : children) {
		Vec2 size = child->size;
		if (Stretched(*child, along)) Part(size, along) = share;
		if (Stretched(*child, across)) Part(size, across) = Part(room, across);
		Part(corner, across) =
		    Before(padding, across) + (Part(room, across) - Part(size, across)) * Part(factors, across);
		Put(*child, box, corner, size);
		Part(corner, along) += Part(size, along) + between;
	}
}

// Decided for each axis by itself: a cell may have a fixed width and take its height from the
// first child.
Vec2 Grid::Cell(const std::vector<Node *> &children) const {
	Vec2 size = children.empty() ? Vec2() : children.front()->Size();
	return {cell.x > 0 ? cell.x : size.x, cell.y > 0 ? cell.y : size.y};
}

int Grid::Columns(float width, Vec2 size) const {
	constexpr int Most = 10000;
	// So many cells need one gap fewer than there are cells, hence the gap added to the width: 320
	// of room with cells of 100 and gaps of 10 gives 330 / 110 = 3. The small addition keeps an
	// exact fit from being rounded down to one less.
	float fitting = (width - Both(padding, 0) + gap.x) / (size.x + gap.x);
	// At least one column, since the number of rows is found by dividing by this.
	return std::clamp(columns > 0 ? columns : Truncate(fitting + 0.001f), 1, Most);
}

float Grid::NaturalWidth() {
	auto children = Arranged();
	int count = int(children.size());
	// Without a set number of columns the grid asks for all children in one row.
	if (columns > 0) count = std::min(columns, count);
	return Both(padding, 0) + float(count) * Cell(children).x + float(std::max(0, count - 1)) * gap.x;
}

float Grid::NaturalHeight(float width) {
	auto children = Arranged();
	Vec2 size = Cell(children);
	int across = Columns(width + Both(padding, 0), size), rows = (int(children.size()) + across - 1) / across;
	return Both(padding, 1) + float(rows) * size.y + float(std::max(0, rows - 1)) * gap.y;
}

void Grid::Arrange() {
	auto children = Arranged();
	if (children.empty()) return;
	Vec2 box = node->Size(), each = Cell(children), factors = ToFactors(align);
	// Rows are rounded up: 7 children in 3 columns give (7 + 2) / 3 = 3.
	int across = Columns(box.x, each), count = int(children.size()), rows = (count + across - 1) / across;
	Vec2 all = Vec2{float(std::min(across, count)), float(rows)} * (each + gap) - gap;
	// The block is aligned as a whole, so an incomplete last row still begins at its left.
	Vec2 first{padding.left + (box.x - Both(padding, 0) - all.x) * factors.x,
	           padding.top + (box.y - Both(padding, 1) - all.y) * (1 - factors.y)};
	for (int i = 0; i < count; i++) {
		Node &child = *children[i];
		Vec2 size{Stretched(child, 0) ? each.x : child.size.x, Stretched(child, 1) ? each.y : child.size.y};
		Vec2 corner = first + Vec2{float(i % across), float(i / across)} * (each + gap);
		Put(child, box, corner + (each - size) / 2, size);
	}
}

// Width comes before height, because the height of wrapped text depends on the width settled here.
void FitSize::Measure() {
	Vec2 now = node->Size(), next = now;
	float width = 0, height = 0;
	if (wide) {
		for (auto &component : node->Components())
			if (component->Active() && component->Hears(HasNaturalSize))
				width = std::max(width, component->NaturalWidth());
		next.x = width + Both(padding, 0);
		if (most > 0) next.x = std::min(next.x, most);
		// Comes after the limit, so a wide parent outweighs most.
		if (full) next.x = std::max(next.x, node->Parent()->Size().x);
	}
	if (high) {
		float inner = next.x - Both(padding, 0);
		for (auto &component : node->Components())
			if (component->Active() && component->Hears(HasNaturalSize))
				height = std::max(height, component->NaturalHeight(inner));
		next.y = height + Both(padding, 1);
		if (full) next.y = std::max(next.y, node->Parent()->Size().y);
	}
	// A plate without a word is not there.
	if (auto text = node->Get<Text>(); text && text->text.empty()) next = {wide ? 0 : now.x, high ? 0 : now.y};
	// Reports a resize only when there was one; otherwise each measuring would announce another.
	if (next == now) return;
	node->SetSize(next);
	Scene::Resized();
}

void FitCanvas::Arrange() {
	Vec2 room = Canvas::Size() - margin * 2, size = node->Size();
	if (size.x <= 0 || size.y <= 0) return;
	// Never enlarges. The lower limit also keeps factor above 0, by which the next change divides.
	float next = std::clamp(std::min(room.x / size.x, room.y / size.y), 0.1f, 1.0f);
	// Set only when it changes, since others may play with the scale too.
	if (next == factor) return;
	// Exchanges only this component's share of the scale: going from 0.5 to 0.8 multiplies by 1.6
	// and keeps what others have set.
	node->scale = node->scale * (next / factor);
	factor = next;
}

void KeepOnCanvas::Arrange() {
	// Takes back the last shift first, so that the node is judged by its own place and returns
	// there once it fits.
	node->offset = node->offset - std::exchange(moved, {});
	Rect box = node->Box();
	Matrix place = node->ToWorld();
	Vec2 low = place.Apply({box.x, box.y}) / Canvas::ToWorldUnits;
	Vec2 high = place.Apply({box.x + box.w, box.y + box.h}) / Canvas::ToWorldUnits;
	Vec2 edge = Canvas::Size() / 2 - Vec2{margin, margin};
	Vec2 size = high - low, over{std::max(high.x - edge.x, -edge.x - low.x), std::max(high.y - edge.y, -edge.y - low.y)};
	// Over is measured from the far side of the node. With the edge at 500 and a width of 100, a
	// node from 550 to 650 is 150 over and is fetched back; one from 620 to 720 is 220 over and is
	// left alone.
	if (over.x > 2 * size.x || over.y > 2 * size.y) return;
	auto back = [](float low, float high, float edge) {
		// The low side is asked first, so a node larger than the canvas is aligned to its left or
		// lower edge.
		return low < -edge ? -edge - low : high > edge ? edge - high : 0;
	};
	moved = {back(low.x, high.x, edge.x), back(low.y, high.y, edge.y)};
	node->offset = node->offset + moved;
}

void Group::Draw(Painter &painter, const Matrix &) { painter.Tint({1, 1, 1, std::clamp(alpha, 0.0f, 1.0f)}); }
void Group::DrawEnd(Painter &painter, const Matrix &) { painter.Untint(); }

bool Mask::Admits(Vec2 point) { return node->Box().Contains(point); }

void Mask::Draw(Painter &painter, const Matrix &place) {
	if (byPicture) {
		auto image = node->Get<Image>();
		if (image && image->sprite) painter.Mask(*image->sprite, place, node->Box());
		return;
	}
	Rect box = node->Box();
	box.x += sides;
	box.w -= 2 * sides;
	// The clip is an upright rectangle around all four transformed corners, so a turned node is
	// clipped by its bounds.
	Vec2 low = place.Apply({box.x, box.y}), high = low;
	for (Vec2 corner : {Vec2{box.x + box.w, box.y}, Vec2{box.x, box.y + box.h}, Vec2{box.x + box.w, box.y + box.h}}) {
		Vec2 p = place.Apply(corner);
		low = {std::min(low.x, p.x), std::min(low.y, p.y)};
		high = {std::max(high.x, p.x), std::max(high.y, p.y)};
	}
	painter.Clip({low.x, low.y, high.x - low.x, high.y - low.y});
}

void Mask::DrawEnd(Painter &painter, const Matrix &) {
	if (!byPicture) {
		painter.Unclip();
		return;
	}
	// Must decide as Draw did, or masks and their removal no longer pair up.
	auto image = node->Get<Image>();
	if (image && image->sprite) painter.Unmask();
}

// Any other count of numbers fails and leaves value as it was.
bool FromText(std::string_view text, Edges &value) {
	std::vector<float> numbers;
	if (!FromText(text, numbers)) return false;
	if (numbers.size() == 1)
		value = {numbers[0], numbers[0], numbers[0], numbers[0]};
	else if (numbers.size() == 2)
		value = {numbers[0], numbers[0], numbers[1], numbers[1]};
	else if (numbers.size() == 4)
		value = {numbers[0], numbers[1], numbers[2], numbers[3]};
	else
		return false;
	return true;
}
