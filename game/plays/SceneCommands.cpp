#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/ui/LoadPanel.h"
#include "game/world/OpenMap.h"

namespace {

using Problem = std::optional<std::string>;

/// The picture of a map element, or of the first team of an event's herd.
NodeRef Marker(const std::string &id) {
	NodeRef map = OpenMap::Me ? OpenMap::Me->node->Child("Image") : NodeRef();
	if (!map) return {};
	if (NodeRef element = map->Child("WidgetList/" + id + "/Image")) return element;
	for (const NodeRef &herd : map->At("MonsterList")->Children())
		if (herd->name.starts_with(id + "_")) return herd->Child("0/Image");
	return {};
}

/// Drags the map by its middle, towards where the marker would be in the middle of the screen.
void DragTowards(PlayHand &hand, const Node &marker) {
	constexpr int Steps = 4;
	Vec2 middle = Canvas::ScreenSize() / 2;
	Vec2 way = MoveTowards(Vec2(), middle - Canvas::ToScreen(marker.WorldPos()), middle.y * 0.9f);
	Input::Press(middle);
	for (int step = 0; step <= Steps; step++) {
		Input::Move(middle + way * (float(step) / Steps));
		hand.Do("wait 0.05");
	}
	Input::Release();
	hand.Do("wait 0.3");
}

/// `touch 110003`: taps what stands in the scene, after dragging the map as far as that takes.
Problem Touch(PlayHand &hand, std::string_view id) {
	constexpr int MostDrags = 12;
	for (int drags = 0;; drags++) {
		NodeRef marker = Marker(std::string(Trim(id)));
		if (!marker || !marker->Visible()) return "not in this scene";
		Problem problem = hand.Do("tap " + marker->Path().substr(std::string("Canvas/").size()));
		if (!problem || drags == MostDrags) return problem;
		DragTowards(hand, *marker);
	}
}

/// `listen`: waits for a story and taps through it, and through those that follow at once.
Problem Listen(PlayHand &hand, std::string_view) {
	constexpr int MostLines = 40;
	Problem problem = hand.Do("until *PlotPanel/BG");
	for (int lines = 0; !problem && LoadPanel::PanelIsActive(2, {"PlotPanel", "HintPlotPanel"}); lines++)
		problem = lines < MostLines ? hand.Do("tap *PlotPanel/BG") : "the story does not end";
	return problem;
}

/// `upright WaterPipePanel/Grid`: taps each piece there until it stands upright.
Problem Upright(PlayHand &hand, std::string_view board) {
	std::string path(Trim(board));
	NodeRef pieces = Canvas::Node()->Child(path);
	if (!pieces) return "not there";
	for (NodeRef piece : pieces->Children())
		for (int taps = 0; piece && piece->Visible() && piece->angles.z != 0; taps++)
			if (Problem problem = taps < 3 ? hand.Do("tap " + path + "/" + piece->name) : "it does not turn")
				return problem;
	return {};
}

const bool scenesTaught =
    PlayHand::Teach("touch", Touch) && PlayHand::Teach("listen", Listen) && PlayHand::Teach("upright", Upright);

} // namespace
