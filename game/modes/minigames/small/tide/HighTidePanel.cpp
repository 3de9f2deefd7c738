/*
 * Shows the high tide game and feeds it with the player's input. Each frame passes the sprint
 * button and the joystick to the game, lets it take one step, handles the throwing of bait, and
 * then sets the nodes to what the game holds. The game owns all positions and states; the panel
 * keeps little beyond the nodes. Init has to come before anything that uses the game.
 */
#include "game/modes/minigames/small/tide/HighTidePanel.h"

#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Util.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/effects/UIGray.h"
#include "game/ui/gestures/OnButtonPressed.h"
#include "game/ui/gestures/Rocker.h"

namespace HighTide {

COMPONENT_NAME(HighTidePanel)
SCREEN(HighTidePanel, .hidesHealth = true)

enum : int { Bitten = 8541, NotThrown, Thrown };

void HighTidePanel::Created() {
	rock = Find<Rocker>("Rocker");
	throwBait = Find<Rocker>("Throw");
	Find<Image>("DriftwoodItem/Player")->sprite = SkinInfo::FightingPicture();
	OnClick("Climb", [this] { game->Climb(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void HighTidePanel::Init(const HighTideData &data) {
	game = std::make_unique<HighTideGame>(data);
	// The swimmer starts where the layout has put his node. Views of an earlier game are removed,
	// because ShowUnits finds its nodes by name and would take them up again.
	game->player.place = At("Player")->LocalPos();
	Util::RemoveChildren(At("Units"));
}

void HighTidePanel::FirstFrame() {
	// A game that was set up through Init beforehand is kept; otherwise one starts with the
	// default data.
	if (!game) Init({});
}

void HighTidePanel::Frame() {
	if (!game) return;
	// Remembered from before the step, so that the message about the bite appears once and not in
	// each frame after it.
	bool wasDead = game->player.isDead;
	game->Sprint(Find<OnButtonPressed>("Sprint")->GetIsDown() || Input::Key(KeyCode::J));
	game->Step(rock->Direction(), Clock::Step());
	// After the step, so that bait leaves from where the swimmer is now.
	if (!game->player.isDead) BaitThrow();
	if (game->player.isDead && !wasDead) Toast(Bitten);
	ShowPlayer();
	ShowUnits();
}

/// Letting go throws it to the mark, unless the finger went back to the cross.
void HighTidePanel::BaitThrow() {
	constexpr float Range = 150, CancelReach = 40;
	NodeRef aim = At("Player/Bait"), cross = At("Throw/BaitClose");
	Vec2 direction = throwBait->Direction();
	// The joystick gives no direction once it is let go, so the visible aim is what tells that a
	// throw was being prepared. Its image still stands at the last mark, up to 150 units from the
	// swimmer.
	if (direction != Vec2()) {
		aim->Show(true);
		cross->Show(true);
		aim->SetSize({2 * Range, 2 * Range});
		aim->At("Image")->SetLocalPos(direction * Range);
	} else if (aim->Shown()) {
		bool isThrown = (throwBait->EndOffset() - Vec2(cross->LocalPos())).Length() > CancelReach;
		Toast(isThrown ? Thrown : NotThrown);
		if (isThrown) game->CreateBait(game->player.place + Vec2(aim->At("Image")->LocalPos()));
		aim->Show(false);
		cross->Show(false);
	}
}

void HighTidePanel::ShowPlayer() {
	const Swimmer &player = game->player;
	At("Player")->SetLocalPos(player.place);
	// On a raft his own picture is hidden, and the driftwood shows its "Player" child instead.
	At("Player/Image")->Show(!player.raft);
	if (Vec2 way = rock->Direction(); way != Vec2() && !player.isDead)
		At("Player/Image")->angles.z = Util::GetAngle({}, way) - 90;
	Find<Image>("Power/Image")->fill.amount = player.power / Swimmer::MaxPower;
	Find<UIGray>("Climb")->GrayPara = player.reach ? 0 : 1;
}

/// Everything that floats about is a child of "Units", made when it is first seen.
void HighTidePanel::ShowUnits() {
	auto view = [this](const char *kind, size_t number, Vec2 place) {
		std::string name = Format("{0}{1}", kind, number);
		// Names such as "SharkItem0" tie a node to an index in the game's list, so a frame reuses
		// the nodes of the one before.
		NodeRef item = At("Units")->Child(name);
		if (!item) {
			item = Util::CloneObj(At(kind), At("Units"));
			item->name = name;
		}
		item->SetLocalPos(place);
		return item;
	};
	for (size_t i = 0; i < game->driftwoodList.size(); i++) {
		const Driftwood &wood = game->driftwoodList[i];
		NodeRef item = view("DriftwoodItem", i, wood.place);
		item->Show(!wood.IsBroken);
		// Compares addresses, so wood has to be a reference to the element and not a copy.
		item->At("Player")->Show(game->player.raft == &wood);
	}
	for (size_t i = 0; i < game->treasureList.size(); i++) {
		const TreasureChest &chest = game->treasureList[i];
		NodeRef item = view("TreasureItem", i, chest.place);
		item->At("Slider")->Show(chest.openStartTime && !chest.IsOpend);
		item->At("Open")->Show(chest.IsOpend);
		item->Find<Image>("Slider/Image")->fill.amount = chest.Progress();
	}
	for (size_t i = 0; i < game->sharkList.size(); i++) {
		const Shark &shark = game->sharkList[i];
		NodeRef item = view("SharkItem", i, shark.place);
		if (shark.moveTarget != shark.place) item->angles.z = Util::GetAngle(shark.place, shark.moveTarget);
		item->At("Dizzy")->Show(shark.dizzyUntil.has_value());
	}
	// Erasing a bait moves the later ones down an index. With three baits and one gone, nodes 0
	// and 1 take new places and node 2 is hidden; Show(true) brings it back when a third is
	// thrown.
	for (size_t i = 0; i < game->baitList.size(); i++) view("BaitItem", i, game->baitList[i].place)->Show(true);
	for (size_t i = game->baitList.size(); NodeRef old = At("Units")->Child(Format("BaitItem{0}", i)); i++)
		old->Show(false);
}

} // namespace HighTide
