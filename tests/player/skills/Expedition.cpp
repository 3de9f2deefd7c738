// The maps on which he walks about.
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

/// Fights with whom he has along; false when nobody is fit.
void Fight(Player &player, const std::string &lineUp) {
	constexpr double LongestFight = 300;
	player.fights++;
	if (See(lineUp + "/SquareBtn")) Tap(lineUp + "/SquareBtn");
	Tap(lineUp + "/FightBtn");
	// Both panels have to be gone: when the line-up closes, the fight is on top, and the wait must
	// not end there.
	WaitFor([&] { return Screens::TopDialog() != lineUp && Screens::TopDialog() != "NewFightPanel"; }, LongestFight);
	Pass(1);
}

} // namespace

// Answers whatever is on top until nothing is left. True means that he answered at least one
// dialog; false, that there was none or that he lacked the tool for an event. After 20 rounds it
// throws rather than going round for ever.
bool Expedition::Answer(Player &player) {
	bool hasAnswered = false;
	for (int tries = 0; tries < 20; tries++, hasAnswered = true) {
		std::string dialog = Screens::TopDialog();
		if (dialog.empty()) return hasAnswered;
		if (dialog.ends_with("DeadPanel")) throw Interrupted("he has fallen");
		if (dialog == "OutMapSquarePanel" || dialog == "AutumnSquarePanel") {
			Fight(player, dialog);
		} else if (See(dialog + "/Pack/TrueBtn")) {
			Tap(dialog + "/Pack/TrueBtn");
		} else if (dialog.starts_with("OutMapEventPanel")) {
			Tap(dialog + "/True");
			// An accepted event closes its dialog within a second. If it stays, he takes the way
			// back and reports failure.
			bool hasTool = WaitFor([&] { return Screens::TopDialog() != dialog; }, 1);
			if (!hasTool) return Tap(dialog + "/Ret"), false;
			// What comes of the event may open late, and an empty screen would end the loop above
			// too early.
			WaitFor([&] { return !Screens::TopDialog().empty(); }, 8);
		} else {
			Screens::Dismiss(dialog, tries);
		}
		Pass(0.5);
	}
	throw Interrupted(Screens::TopDialog() + " cannot be answered");
}

/// The causeway follows him, and shows what is far away only when he comes nearer.
static bool GoTowards(const NodeRef &thing) {
	auto &map = *NewSceneMapPanel_Backup::Me;
	if (!map) return false;
	HexagonMap::Path way;
	HexagonMap::Me->FindPath_Hexagon(map->GetPlayerBox(), HexagonMap::Me->NearestBox(thing->LocalPos()), way);
	NodeRef ground = map->node->At("Map");
	Vec2 screen = Canvas::ScreenSize();
	// Searched from the far end, so that one tap carries him as far along the way as the screen
	// allows.
	for (auto box = way.rbegin(); box != way.rend(); ++box) {
		Vec2 spot = Canvas::ToScreen(thing->Parent()->ToWorld().Apply(HexagonMap::Me->GetPos(*box)));
		// The spot must be on the screen with nothing lying over the ground, or the tap would go
		// to something else.
		if (Rect{0, 0, screen.x, screen.y}.Contains(spot) && Input::HitTop(spot) == ground) return TapAt(spot), true;
	}
	return false;
}

// Taps the thing again and again until a dialog opens. If he has not moved since the last tap, he
// cannot get nearer and the result is false.
bool Expedition::GoTo(Player &player, NodeRef thing) {
	player.Note("goes to " + thing->name);
	NodeRef hero = thing->Parent()->Child("Player");
	for (Vec2 before{-1, -1}; thing && thing->Visible() && Vec2(hero->LocalPos()) != before;) {
		before = hero->LocalPos();
		NodeRef picture = thing->Child("Image") ? thing->Child("Image") : thing->Child("Icon");
		if (!picture || !picture->Visible()) return false;
		// Tap throws if the picture cannot be reached, for instance off the screen; then he walks
		// towards it over the ground.
		try {
			Tap(picture);
		} catch (const Interrupted &) {
			if (!GoTowards(thing)) return false;
		}
		if (WaitFor([] { return !Screens::TopDialog().empty(); }, 6)) return true;
	}
	return false;
}

// An arrival alone does not count: the dialog it opens has to be answered too.
bool Expedition::Visit(Player &player, NodeRef thing) { return GoTo(player, thing) && Answer(player); }
