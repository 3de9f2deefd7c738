/*
 * Introduces a boss and sends the hero to its place or into the fight. For bosses of the second
 * chain it serves only while the hero is elsewhere: once he stands at the place, Init opens the
 * other panel instead and closes this one.
 */
#include "game/world/places/bosses/BossInfoPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/ui/LoadPanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/bosses/Chapter2BossInfoPanel.h"
#include "tables/monster_riddle_def.h"

COMPONENT_NAME(BossInfoPanel)

void BossInfoPanel::Created() {
	OnClick("Button", [this] { OnClickBtn(); });
	OnClick("LookAttrib", [this] { Bosses::ShowAttributes(Bosses::Create(ThisBossID)); });
	ClosesOn({"Ret"});
}

void BossInfoPanel::Init(int BossID) {
	ThisBossID = BossID;
	auto *row = CSV::monster_riddle_def::Get(BossID);
	if (!row) return Close();
	SetDesc("Title", row->monster_name());
	SetDesc("Desc", row->monster_desc());
	SetPicture("Icon", LoadSprite::GetBossPicture(row->res_id()));
	LabelButton("Button", Places::OfBoss(BossID), Bosses::FightWord);

	// The range takes in both ends, 1012 to 1016, so it depends on these ids staying consecutive.
	bool isOfChapter2 = BossID >= Bosses::Unbeatable && BossID <= Bosses::FogBeast;
	if (!isOfChapter2 || !Places::HeroIsAt(Places::OfBoss(BossID))) return;
	if (auto panel = Open<Chapter2BossInfoPanel>()) panel->Init(BossID);
	Close();
}

void BossInfoPanel::OnClickBtn() {
	if (SetsOutFor(Places::OfBoss(ThisBossID))) return;
	Bosses::Fight(Bosses::Create(ThisBossID));
	Close();
}
