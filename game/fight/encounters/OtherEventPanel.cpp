/*
 * Shows gathering work on a map and drives it: Init has the EventWork prepare the event and its
 * target, dresses the screen for the kind of work and starts the run through Repeat. While it
 * runs, the work calls back for what is to be seen, such as ShowOpponent, ShowFallen, ShowState
 * and Act, and Frame keeps the target's health bar up to date. Rewards can be held back while a
 * tutorial is open, and are paid by a tap on its button or as soon as no tutorial is left.
 */
#include "game/fight/encounters/OtherEventPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/death/DeadPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/views/EventLog.h"
#include "game/fight/encounters/views/HeroActionAnimation.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/instance_event_def.h"
#include "tables/speed_ratio_def.h"

COMPONENT_NAME(OtherEventPanel)
SCREEN(OtherEventPanel, .taps = Screen::Guided, .parts = {{"Speed", Screen::Free}, {"Fail", Screen::Free}},
       .world = Screen::SlowAsFight, .isFight = true, .settlesDeath = true, .haltsHero = true, .hasMusic = true)

namespace {

enum WorkScreenText : int {
	BusyFighting = 150,
	SeriesOfFights = 152,
	SeriesOfFelling = 155, ///< these four are followed by those of the other kinds
	BusyFelling = 159,
	OneMoreFight = 539,
	StopFighting = 552,
	AgainstBees = 657,
	NotWorn = 658,
};

constexpr int FirstPuzzleEvent = 20017, FirstPuzzleStep = 2001;

} // namespace

void OtherEventPanel::Created() {
	EventScreen::Created();
	target = Find<HeroActionAnimation>("OtherEventScene/Monster");
	OnClick("Fail", [] { Open<DeadPanel>(); });
	OnClick("Guide_15", [this] { work.PayWhatWasHeldBack(); });
}

void OtherEventPanel::Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, int num) {
	StopAll();
	// What follows reads the event and the kind from the work, so a failed Prepare has to leave at
	// once.
	if (!work.Prepare(EventID, std::move(mInfo))) return LoadPanel::ClosePanel(node);
	int kind = work.Kind();
	if (AudioPanel::Me) AudioPanel::Me->SetEventBGAudio("Collect");
	SetText("Title", DescFormat::GetDesc(work.Event()->event_type_desc()));
	Find<Image>("Image")->sprite = LoadSprite::GetEventBG(kind);

	auto tool = target->node->Find<Image>("Image");
	if (kind != EventKind::PickUp) tool->sprite = LoadSprite::GetCommen("Event_" + AsText(kind));
	tool->NativeSize();
	tool->node->SetLocalPos({kind == EventKind::Fell ? 114.0f : 104.0f, 0});

	// Only kinds numbered below PickUp that have a row of speeds get the button; SetSpeedBtn is
	// not called for the others.
	bool hasSpeeds = kind < EventKind::PickUp && CSV::speed_ratio_def::Find(kind);
	At("Speed")->Show(hasSpeeds);
	if (hasSpeeds) SetSpeedBtn();
	log->Clear();
	Repeat(num);
}

bool OtherEventPanel::HasGear() { return work.HasTool(); }

void OtherEventPanel::Leave() {
	LoadPanel::ClosePanel("OtherEventPanel");
	// Success alone is not enough: a hero whose health is used up does not get the next step of
	// the tutorial.
	bool isDone = work.FightResults == EventWork::Result::Success && PlayerData::GetHero()->Hp > 0;
	if (isDone && work.NowEventID == FirstPuzzleEvent) GuidePanel::Begin(FirstPuzzleStep);
}

Vec3 OtherEventPanel::GetGuidePosition(int GuideID) const {
	constexpr int SeeWhatTurnedUp = 14, TakeItAndGo = 15;
	// The reward button is pointed at only once the series is used up, with no times left.
	bool hasRewards = At("Reward")->Shown() && work.FightTimes < 1;
	NodeRef button = GuideID == TakeItAndGo                     ? At("Ret")
	                 : GuideID == SeeWhatTurnedUp && hasRewards ? At("Guide_15")
	                                                            : NodeRef();
	return PositionOf(button && button->Shown() ? button : NodeRef());
}

void OtherEventPanel::Frame() {
	At("Guide_15")->Show(bool(GuidePanel::Me));
	if (!GuidePanel::Me) work.PayWhatWasHeldBack(); // the tutorial has been skipped meanwhile
	// A highest health of 0 would divide by zero, and leaves the bar empty instead.
	if (work.Minfo)
		target->UpdaterHpSlider(work.Minfo->MaxHp > 0 ? float(work.Minfo->Hp) / float(work.Minfo->MaxHp) : 0);
}

// The one target acts here, whichever unit is named.
Task OtherEventPanel::Act(int unit, FightState action, int other) { return Await(target, action, other); }

void OtherEventPanel::ShowOpponent() {
	At("Reward")->Show(false);
	if (work.Kind() != EventKind::PickUp) log->Clear();
	ShowPlace();
	MonsterKind kind = *MonsterKind::Of(*work.Minfo);
	auto picture = target->node->Get<Image>();
	picture->sprite = kind.Portrait();
	picture->node->SetSize(picture->sprite->Size() * kind.scale);
}

/// What is picked up stays to be looked at.
void OtherEventPanel::ShowFallen(int) {
	constexpr float OfNative = 0.6f; // the scene is enlarged
	if (work.Kind() == EventKind::PickUp) return;
	auto picture = target->node->Get<Image>();
	picture->sprite = LoadSprite::GetCommen("DeadImage");
	picture->node->SetSize(picture->sprite->Size() * OfNative);
}

void OtherEventPanel::ShowState() {
	int kind = work.Kind(), afterFelling = kind - EventKind::Fell;
	bool isWork = kind >= EventKind::Fell && kind <= EventKind::PickUp;
	// Texts are numbered by kind: kind 1 gives 539 and 552, kind 2 gives 540 and 553. Work counts
	// from Fell instead, so the kind after it is busy with 160 in a series of 156; from 155 on
	// there is room for four kinds before 159 begins.
	SetBtn({.again = OneMoreFight + kind - 1,
	        .stop = StopFighting + kind - 1,
	        .busy = isWork ? BusyFelling + afterFelling : BusyFighting,
	        .series = isWork ? SeriesOfFelling + afterFelling : SeriesOfFights},
	       PlayerData::GetHero()->Hp <= 0);
	SetEquipInfo();
}

void OtherEventPanel::SetEquipInfo() {
	bool hasTool = work.Kind() != EventKind::PickUp;
	// The count has one place out of three, and the loop below empties the other two, so that
	// nothing of an earlier target stays.
	int countLine = !hasTool ? 3 : work.IsOfHerd() ? 2 : 5;
	SetText("EquipInfo/1", hasTool ? GearLine(EventKind::ToolSlot(work.Kind())) : "");
	for (int line : {2, 3, 5}) SetText("EquipInfo/" + AsText(line), line == countLine ? CountLine() : "");
	std::string needs = SpecialNeeds(work.Minfo->ID);
	SetText("SpecialNeeds", needs.empty() || GearWear::WearsSmock() ? needs : InRed(needs));
}

std::string OtherEventPanel::SpecialNeeds(int MonsterID) {
	if (MonsterID != KnownMonster::Beehive) return {};
	// With 30 left of 40 this is 0.75, shown as 75.0%. A highest wear of 0 is raised to 1 to keep
	// the division possible.
	float left = float(HeroInfo::EquipArray()[GearWear::SmockSlot].Durable) /
	             float(std::max(PropModule::GetEquipAbrasion(GearWear::Smock), 1));
	return Word(AgainstBees) + PropModule::GetPropName(PropType::Equipment, GearWear::Smock) +
	       InBrackets(GearWear::WearsSmock() ? Fixed(left * 100, 1) + "%" : Word(NotWorn));
}
