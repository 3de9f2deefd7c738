#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/grid/MuseumMapData.h"

namespace {

/// The map with cells that is open: the museum's or the invasion's.
struct CellMap {
	NodeRef map, model; ///< the model of what is being placed
	Vec2 (*middle)(int x, int y);

	Vec2 Place(const std::string &x, const std::string &y) const {
		return Canvas::ToScreen(map->ToWorld().Apply(middle(ToInt(x), ToInt(y))));
	}
};

std::optional<CellMap> Open() {
	if (Museum::MuseumPanel::Me) {
		NodeRef map = Museum::MuseumPanel::Me->node->At("Image");
		return CellMap{map, map->At("Model/Image"), [](int x, int y) {
			               return Museum::MuseumMapData::GetBoxPosition({x, y});
		               }};
	}
	if (!HomePanel::Me) return {};
	NodeRef map = HomePanel::Me->node->At("Image");
	return CellMap{map, map->At("OperationModel/VirtualList/Model/Image"), [](int x, int y) {
		               return Lattice::MiddleOf({x, y});
	               }};
}

void Press(PlayHand &hand, Vec2 from, Vec2 to) {
	Input::Press(from);
	hand.Do("wait 0.1");
	if (from != to) Input::Move(to);
	hand.Do("wait 0.1");
	Input::Release();
}

/// "cell 24 18": taps that cell, or drags the model there while one is shown. "cell 24 18 twice" taps it two times in a
/// row, "cell 24 18 30 20" draws from the first cell to the second.
std::optional<std::string> GoToCell(PlayHand &hand, std::string_view arguments) {
	auto words = Split(Trim(arguments), " ");
	auto open = Open();
	if (!open || words.size() < 2) return "it takes a map with cells, a column and a row";
	Vec2 goal = open->Place(words[0], words[1]);
	if (words.size() == 4) {
		Press(hand, goal, open->Place(words[2], words[3]));
	} else if (words.size() == 3) {
		Press(hand, goal, goal);
		Press(hand, goal, goal);
	} else {
		NodeRef model = open->model;
		Press(hand, model->Visible() ? Canvas::ToScreen(model->ToWorld().Apply(model->Box().Center())) : goal, goal);
	}
	return hand.Do("wait 0.5");
}

const bool cellTaught = PlayHand::Teach("cell", GoToCell);

} // namespace
