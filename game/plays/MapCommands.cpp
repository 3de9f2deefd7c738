#include "engine/draw/KeyCode.h"
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/museum/scene/MuseumMapMove.h"
#include "game/ui/LoadPanel.h"
#include "game/world/scenes/MapMove.h"

/// `tilt left 0.5`: leans the device to one side for so many seconds.
static std::optional<std::string> Tilt(PlayHand &hand, std::string_view arguments) {
	std::vector<std::string> words = Split(Trim(arguments), " ");
	if (words.size() != 2 || (words[0] != "left" && words[0] != "right"))
		return "tilt takes left or right, and seconds";
	KeyCode key = words[0] == "left" ? KeyCode::Left : KeyCode::Right;
	Input::PressKey(key, true);
	auto problem = hand.Do("wait " + words[1]);
	Input::PressKey(key, false);
	return problem ? problem : hand.Do("wait 0.1");
}

/// A point of the screen at which a finger meets nothing but the map's picture.
static std::optional<Vec2> BareSpot(const NodeRef &map) {
	for (float y : {0.5f, 0.4f, 0.6f})
		for (float x : {0.5f, 0.4f, 0.6f, 0.3f, 0.7f})
			if (Vec2 spot = Canvas::ScreenSize() * Vec2{x, y}; Input::HitTop(spot) == map) return spot;
	return {};
}

/// Moves the map as far as it goes, until the place is in the middle of the screen. Some maps follow only a finger that
/// has moved already.
static std::optional<std::string> DragIntoMiddle(PlayHand &hand, const NodeRef &map,
                                                 const std::function<Vec3()> &place) {
	constexpr Vec2 Nudge{30, 30};
	auto spot = BareSpot(map);
	if (!spot) return "the map is covered";
	Input::Press(*spot);
	hand.Do("wait 0.1");
	Input::Move(*spot + Nudge);
	hand.Do("wait 0.1");
	Input::Move(*spot + Nudge + Canvas::ScreenSize() / 2 - Canvas::ToScreen(place()));
	hand.Do("wait 0.1");
	Input::Release();
	return hand.Do("wait 0.2");
}

/// `bring SceneMapPanel/Image/WidgetList/110002`: drags the map on which that stands, to have it in the middle.
static std::optional<std::string> Bring(PlayHand &hand, std::string_view path) {
	hand.Do("wait 0.1");
	NodeRef target = Canvas::Node()->Child(Trim(path)), map = target;
	while (map && !map->Get<MapMove>() && !map->Get<Museum::MuseumMapMove>()) map = map->Parent();
	if (!map) return "that stands on no map";
	return DragIntoMiddle(hand, map, [&] { return target->WorldPos(); });
}

/// `walk 24 18`: on an exploration map taps that box, and waits until the hero stands there or a screen stops him.
static std::optional<std::string> Walk(PlayHand &hand, std::string_view arguments) {
	using NewMap_2::AStarFindPath, NewMap_2::NewSceneMapPanel;
	constexpr int MostSeconds = 60;
	Coordinate box = Coordinate::Read(Replace(std::string(Trim(arguments)), " ", "_"));
	if (!NewSceneMapPanel::Me) return "there is no exploration map";
	NodeRef map = NewSceneMapPanel::Me->node->At("Map");
	auto place = [&] { return Vec3(map->ToWorld().Apply(AStarFindPath::GetBoxPosition(box))); };
	if (auto problem = DragIntoMiddle(hand, map, place)) return problem;
	if (Input::HitTop(Canvas::ToScreen(place())) != map) return "something lies over that box";
	Input::Press(Canvas::ToScreen(place()));
	hand.Do("wait 0.1");
	Input::Release();
	for (int second = 0; second < MostSeconds && NewSceneMapPanel::Me; second++) {
		hand.Do("wait 1");
		NodeRef top = Input::HitTop(Canvas::ToScreen(place()));
		while (top && top != map) top = top->Parent();
		if (!top || NewSceneMapPanel::Me->GetPlayerBox() == box) return {};
	}
	return "the hero does not get there";
}

/// `open HexMapEditor`: a panel to which no button leads.
static std::optional<std::string> OpenPanel(PlayHand &hand, std::string_view name) {
	LoadPanel::AddPanel(Trim(name));
	if (!LoadPanel::PanelIsActive(Trim(name))) return "there is no such panel";
	return hand.Do("wait 0.2");
}

static const bool mapsTaught = PlayHand::Teach("tilt", Tilt) && PlayHand::Teach("bring", Bring) &&
                               PlayHand::Teach("open", OpenPanel) && PlayHand::Teach("walk", Walk);
