#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/Lattice.h"

namespace {

/// "cell 24 18": taps that cell of the invasion's map, or drags the model there while one is shown.
std::optional<std::string> GoToCell(PlayHand &hand, std::string_view arguments) {
	auto numbers = Split(Trim(arguments), " ");
	if (!HomePanel::Me || numbers.size() != 2) return "it takes the invasion's map, a column and a row";
	NodeRef map = HomePanel::Me->node->At("Image"), model = map->At("OperationModel/VirtualList/Model/Image");
	Vec2 goal = Canvas::ToScreen(map->ToWorld().Apply(Lattice::MiddleOf({ToInt(numbers[0]), ToInt(numbers[1])})));
	Input::Press(model->Visible() ? Canvas::ToScreen(model->WorldPos()) : goal);
	hand.Do("wait 0.1");
	if (model->Visible()) Input::Move(goal);
	hand.Do("wait 0.1");
	Input::Release();
	return hand.Do("wait 0.5");
}

const bool taught = PlayHand::Teach("cell", GoToCell);

} // namespace
