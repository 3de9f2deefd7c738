/*
 * Shows a boss of the second chain and starts its fight without looking at where the hero is. Init
 * stores the id that both button handlers read when pressed, so it has to run before the player
 * can use them.
 */
#include "game/world/places/bosses/Chapter2BossInfoPanel.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/monster_riddle_def.h"

COMPONENT_NAME(Chapter2BossInfoPanel)

static constexpr int CannotBeJudged = 1043, SparesNobodyTwice = 12520; // texts

void Chapter2BossInfoPanel::Created() {
	OnClick("Fight", [this] {
		Bosses::Fight(Bosses::Create(BossID));
		Close();
	});
	OnClick("AttribBtn", [this] { Bosses::ShowAttributes(Bosses::Create(BossID)); });
	ClosesOn({"Ret"});
}

void Chapter2BossInfoPanel::Init(int id) {
	BossID = id;
	auto *row = CSV::monster_riddle_def::Get(id);
	if (!row) return Close();
	SetDesc("Title", row->monster_name());
	SetDesc("Desc", row->monster_desc());
	SetPicture("Icon", LoadSprite::GetBossPicture(id));
	// The attributes of Unbeatable stay hidden, and it alone gets a hint, whose text depends on
	// the recorded defeat.
	At("AttribBtn")->Show(id != Bosses::Unbeatable);
	bool wasSpared = PlayerData::Me->explorationSchedule->IsDefeatedByMutants;
	SetText("Hint", id == Bosses::Unbeatable ? Word(wasSpared ? SparesNobodyTwice : CannotBeJudged) : "");
}
