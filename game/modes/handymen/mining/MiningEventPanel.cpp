/*
 * Presents one mining event and carries out the player's answer to it. Init must come first: it
 * keeps the event's id, which the button handlers act on, and fills the part of the screen that
 * fits the event's type. The handlers leave the rules to MiningEvents and close the panel; after a
 * claim or a try to break through they also refresh the event list if it is open.
 */
#include "game/modes/handymen/mining/MiningEventPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/FightType.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/mining/MiningEventListPanel.h"
#include "game/modes/handymen/mining/MiningEvents.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/armour_attribute_def.h"
#include "tables/monster_def.h"
#include "tables/tar_pits_event.h"

COMPONENT_NAME(MiningEventPanel)
SCREEN(MiningEventPanel, .taps = Screen::Guided)

using Events = MiningEvents;

void MiningEventPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Fight/True", [this] { OnClickFihgtBtn(); });
	OnClick("Reward/True", [this] { OnClickGetRewardBtn(); });
	OnClick("Test/True", [this] { OnClickBreakThrough(); });
}

void MiningEventPanel::Init(int EventID) {
	auto *row = Events::Row(EventID);
	// An unknown id closes the panel before anything is stored.
	if (!row) return LoadPanel::ClosePanel(node);
	event = GameInfoData::Me->miningSystem->EventID = EventID;
	SetText("Title", DescFormat::GetDesc(row->event_name()));
	// One part is shown and the others hidden, so a gathering event, whose type is not among these
	// three, would show none of them.
	for (auto [part, kind] :
	     {std::pair{"Fight", Events::Fight}, {"Reward", Events::Reward}, {"Test", Events::BreaksThrough}}) {
		At(part)->Show(row->event_type() == kind);
		At(part)->Find<Text>("Desc")->text = DescFormat::GetDesc(row->event_desc());
	}
	if (row->event_type() == Events::Fight) ShowFight();
	if (row->event_type() == Events::BreaksThrough) ShowTest();
	if (row->event_type() != Events::Reward) return;
	Records<PropInfo> rewards;
	for (int i = 0; i < row->event_drop_type().size(); i++)
		rewards.push_back(
		    PropModule::CreatProp(row->event_drop_type()[i], row->event_drop_id()[i], row->event_drop_num()[i]));
	// Entries that gave no prop are dropped, so the list gets no null to draw.
	std::erase(rewards, nullptr);
	Find<RewardList>("Reward/List")->Show(rewards);
}

void MiningEventPanel::ShowFight() {
	if (auto *monster = CSV::monster_def::Find(Events::Row(event)->monster_id()))
		Find<Image>("Fight/Picture")->sprite = LoadSprite::GetUnitPicture(AsText(monster->res_id()));
}

void MiningEventPanel::ShowTest() {
	enum { ItTakes = 2072, BreakThrough = 2099, TryIt };
	auto *row = Events::Row(event);
	auto *tested = CSV::armour_attribute_def::Find(row->event_judge_id());
	std::string name = tested ? DescFormat::GetDesc(tested->name()) : "";
	int chance = Events::BreakThroughChance(event);
	// The second line sets what the suit has against what is needed, such as 30/50.
	SetText("Test/Need",
	        Format("{0}\n{1}{2}{3}/{4}", Format(Word(ItTakes), name), name, Word(Words::Colon),
	               ArmorModule::GetArmorAttrib(ArmorModule::Suit, row->event_judge_id()), row->event_judge_num()));
	SetText("Test/Chance", Format("{0}{1}%", Word(Words::ChanceIs), chance));
	SetText("Test/True/Text", Word(chance >= 100 ? BreakThrough : TryIt));
}

void MiningEventPanel::OnClickFihgtBtn() {
	// Made while the panel is still open, since the id is the panel's own field; without an
	// opponent the panel just closes.
	auto opponent = Events::Opponent(event);
	LoadPanel::ClosePanel(node);
	if (auto fight = opponent ? Open<FightEventPanel>() : Ref<FightEventPanel>())
		fight->Init(0, opponent, false, false, 1, FightType::科技迷城事件);
}

void MiningEventPanel::OnClickGetRewardBtn() {
	Events::Claim(event);
	if (MiningEventListPanel::Me) MiningEventListPanel::Me->InitEventState();
	LoadPanel::ClosePanel(node);
}

void MiningEventPanel::OnClickBreakThrough() {
	enum { Smokes = 2102 };
	// A broken suit is refused before the roll, and the panel stays open.
	if (GameInfoData::Me->miningSystem->Hp < 1) return Toast(Words::ArmourIsBroken);
	bool isThrough = Events::BreakThrough(event);
	// BreakThrough only reports the failure; the pause before the next try starts here.
	if (!isThrough) Events::EventFail(event);
	if (MiningEventListPanel::Me) MiningEventListPanel::Me->InitEventState();
	LoadPanel::ClosePanel(node);
	Toast(isThrough ? Words::BrokenThrough : Smokes);
}
