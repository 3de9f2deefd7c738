/*
 * Draws the common part of the fight and work screens and turns their buttons into calls on the
 * run that Current() gives. The derived screen supplies that run, the gear check, and what
 * repeating and leaving mean. The EventStage methods write to the log, fill the reward box or
 * flash the hint. Created finds the log, so it has to come before the first line is told. SetBtn
 * and SetSpeedBtn read the present state afresh and must be called again after a change.
 */
#include "game/fight/encounters/views/EventScreen.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/AutomaticBattlePanel.h"
#include "game/fight/encounters/Encounter.h"
#include "game/fight/encounters/popups/EndFightPanel.h"
#include "game/fight/encounters/views/EventLog.h"
#include "game/fight/encounters/views/HeroActionAnimation.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/lost_land/LostLandExplorePanel.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/GameEventData.h"
#include "game/world/OpenMap.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "tables/equipment_def.h"
#include "tables/speed_ratio_def.h"

namespace {

// Rows of the word table. FirstSlotName is a base to which the slot is added: slot 2 reads row 58.
enum ScreenText : int {
	FirstSlotName = 56,
	Remaining = 146,
	RewardsHeading = 151,
	NeverWears = 381,
	NoWear = 591,
	ToolIsMissing = 626,
	FoundNothing = 627,
	NoneForSeries = 667
};

// Null while the player's dictionary has no entry for the kind, which is how the speed button and
// its click tell locked from unlocked.
EventSpeedUpInfo *UnlockedSpeeds(int kind) {
	auto *speeds = GameInfoData::Me->eventSpeedUpInfoDic.Find(AsText(kind));
	return speeds ? speeds->get() : nullptr;
}

} // namespace

void EventScreen::Created() {
	log = Find<EventLog>("Scroll View");
	OnClick("Fight", &EventScreen::OnClickContinue);
	OnClick("AutomaticBattle", &EventScreen::OnClickAutomaticBattle);
	OnClick("Finish", &EventScreen::OnClickEndActon);
	OnClick("Ret", &EventScreen::OnClickRet);
	OnClick("Speed", &EventScreen::OnClickSpeedBtn);
	for (int slot = 1; slot <= int(ListedSpoils); slot++)
		OnClick("Reward/" + AsText(slot), &EventScreen::OnClickRewardIcon);
	SetText("EquipInfo/Hint", Word(NoWear));
	SetText("Fail/Text", Word(Words::OK));
	SceneEventSpeed::UpdateSpeed(SceneEventSpeed::ByAnything);
}

// What is shown

void EventScreen::SetBtn(const Captions &captions, bool isLost) {
	Encounter &run = Current();
	SetText("Fight/Text", Word(captions.again));
	SetText("Finish/Text", Word(captions.stop));
	SetText("AutomaticBattle/Text", Word(captions.series));
	std::string progress = run.MaxTimes > 1 ? InBrackets(Format("{0}/{1}", run.FightTimes, run.MaxTimes)) : "";
	SetText("FightState/Text", Word(captions.busy) + progress);

	// Three states exclude each other: busy shows Finish and the progress, lost shows Fail, and
	// done shows Ret with the buttons for a repeat.
	bool isBusy = run.IsFight, isDone = !isBusy && !isLost;
	At("Fail")->Show(!isBusy && isLost);
	At("Finish")->Show(isBusy);
	At("FightState")->Show(isBusy);
	At("Ret")->Show(isDone);
	At("AutomaticBattle")->Show(isDone && run.IsOfHerd());
	// With the herd used up this button stays, but not as ready, while Fight disappears
	// altogether.
	ShowAsReady(At("AutomaticBattle"), run.HasMoreInTeam() && HasGear());
	At("Fight")->Show(isDone && run.IsOfHerd() && run.HasMoreInTeam());
	ShowAsReady(At("Fight"), HasGear());
}

void EventScreen::SetSpeedBtn() {
	constexpr int Locked = 1, Unlocked = 2;
	int state = UnlockedSpeeds(SpeedKind()) ? Unlocked : Locked;
	float speed = SceneEventSpeed::GetSpeedPara(SpeedKind());
	Find<Image>("Speed/Icon")->sprite = SceneEventSpeed::GetSpeedStateSprite(state);
	Find<Text>("Speed/Text")->color = SceneEventSpeed::GetSpeedStateColor(state);
	SetText("Speed/Text", "x" + AsText(speed));
	if (AudioPanel::Me) AudioPanel::Me->SetEventSoundSpeed(speed);
}

void EventScreen::ShowPlace(const Sprite *ownPlace) {
	Encounter &run = Current();
	const Sprite *place = ownPlace;
	// Stays empty when neither an own place nor an open map is there, and the picture is then
	// hidden. An own place is shown from its centre.
	std::optional<Vec3> met = ownPlace ? Vec3() : std::optional<Vec3>();
	if (!ownPlace && LostLandExplorePanel::Me) { // it covers the map on which he was before
		NodeRef land = LostLandExplorePanel::Me->node->At("Image");
		place = land->Find<Image>("")->sprite;
		met = land->At("PlayeIcon")->LocalPos();
	} else if (!ownPlace && OpenMap::Me) {
		place = OpenMap::Me->node->Find<Image>("Image")->sprite;
		met = OpenMap::Me->GetMonsterPostion(run.NowEventID, run.Minfo->ID, true);
	}
	auto picture = Find<Image>("Place");
	picture->node->Show(met.has_value());
	if (!met) return;
	picture->sprite = place;
	picture->NativeSize();
	// Half of what the picture has beyond its parent on each axis, so the clamp keeps its edges
	// from coming into view. A picture 1000 wide in a parent of 600 has room 200: met at x 120 it
	// shifts by -120, met at x 350 only by -200.
	Vec2 room = (picture->node->Size() - picture->node->Parent()->Size()) / 2;
	picture->node->SetLocalPos({std::clamp(-met->x, -room.x, room.x), std::clamp(-met->y, -room.y, room.y)});
}

std::string EventScreen::InBrackets(const std::string &text) {
	return Word(Words::OpenBracket) + text + Word(Words::CloseBracket);
}

std::string EventScreen::GearLine(int slot) {
	const PropInfo &piece = HeroInfo::EquipArray()[slot];
	// ID 0 stands for an empty slot. That and an ID without a row both give the slot's own name
	// with "None".
	auto *row = piece.ID ? CSV::equipment_def::Get(piece.ID) : nullptr;
	if (!row) return Word(FirstSlotName + slot) + InBrackets(Word(Words::None));
	return DescFormat::GetDesc(row->equip_name()) +
	       InBrackets(row->increase_abrasion() < 1 ? Word(NeverWears) : AsText(piece.Durable));
}

std::string EventScreen::CountLine() {
	Encounter &run = Current();
	// A lone opponent counts as one while the run goes on or it has health left, so the line ends
	// in 1/1 or 0/1.
	bool isThere = run.IsFight || run.Minfo->Hp > 0; // also after it has won
	const RaceModelInfo *team = run.IsOfHerd() ? run.Team() : nullptr;
	return Format("{0}{1}{2}/{3}", Word(Remaining), Word(Words::Colon), team ? run.LeftInTeam() : int(isThere),
	              team ? team->MaxNum : 1);
}

Task EventScreen::Wait(float seconds) { co_await Seconds(seconds); }

// Waits for the picture to put its state back to None. An inactive picture is given None at once
// and a hidden one resets itself, so neither leaves the run waiting for a movement that will not
// end.
Task EventScreen::Await(Ref<HeroActionAnimation> picture, FightState action, int target) {
	picture->SetActionState(action, target, SpeedKind());
	co_await Until([picture] { return picture->ActionState == FightState::None; });
}

void EventScreen::Tell(const std::string &line) { log->Add(line); }

void EventScreen::ShowSpoils(const Spoils &spoils) {
	At("Reward")->Show(true);
	SetText("Reward/Text", InRed(Word(RewardsHeading)));
	SetText("Reward/Null", spoils.items.empty() ? Word(FoundNothing) : "");
	// Slots are named from 1, entries counted from 0. Slots beyond the last entry are hidden, and
	// entries beyond ListedSpoils get no slot here.
	for (size_t i = 0; i < ListedSpoils; i++) {
		NodeRef slot = At("Reward/" + AsText(int(i) + 1));
		slot->Show(i < spoils.items.size());
		if (!slot->Shown()) continue;
		const PropInfo &item = spoils.items[i];
		slot->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(item.Type, item.ID);
		slot->Find<Text>("Text")->text = AsText(item.Num);
	}
	log->ScrollToEnd();
}

// Stopping the earlier flash gives a second hint its full second; otherwise the first one's end
// would hide it early.
void EventScreen::ShowSpared() {
	Stop("hint");
	Run(FlashHint(), "hint");
}

Task EventScreen::FlashHint() {
	At("EquipInfo/Hint")->Show(true);
	co_await Seconds(1);
	At("EquipInfo/Hint")->Show(false);
}

// What is pressed

bool EventScreen::CheckGear() {
	if (!HasGear()) Toast(ToolIsMissing);
	return HasGear();
}

// A click during a run is ignored without a word. The herd is checked before the gear, so an empty
// place is what the player hears of first.
void EventScreen::OnClickContinue() {
	if (Current().IsFight) return;
	if (!Current().HasMoreInTeam()) return Toast(Words::NoneLeftHere);
	if (CheckGear()) Repeat(1);
}

void EventScreen::OnClickAutomaticBattle() {
	Encounter &run = Current();
	if (!CheckGear() || !run.Team()) return;
	if (!run.HasMoreInTeam()) return Toast(NoneForSeries);
	auto chooser = Open<AutomaticBattlePanel>();
	if (!chooser) return;
	// The answer comes later, when the screen may be gone, another run may have begun or the herd
	// may be used up. That is why the screen is held by a Ref and the conditions are checked again
	// before the run starts.
	chooser->Init(run.NowEventID, *run.Team(), run.Minfo, [self = Ref<EventScreen>(this)](int times) {
		if (self && times >= 1 && !self->Current().IsFight && self->Current().HasMoreInTeam()) self->Repeat(times);
	});
}

void EventScreen::OnClickEndActon() {
	if (auto question = Open<EndFightPanel>()) question->Init(Current().NowEventID);
}

void EventScreen::OnClickRet() {
	if (!Current().IsFight) Leave();
}

// Steps through the unlocked speeds and back to 0, also from an index out of range. With
// UnLockIndex 3 and a row of at least three ratios, SetIndex goes 0, 1, 2, 3, 0. While the kind is
// locked, the click only tells how to get it.
void EventScreen::OnClickSpeedBtn() {
	auto *row = CSV::speed_ratio_def::Get(SpeedKind());
	if (!row) return;
	if (EventSpeedUpInfo *speeds = UnlockedSpeeds(SpeedKind())) {
		int last = std::min(speeds->UnLockIndex, row->speed_ratio().size());
		speeds->SetIndex = speeds->SetIndex >= 0 && speeds->SetIndex < last ? speeds->SetIndex + 1 : 0;
	} else {
		Toast(DescFormat::GetDesc(row->speed_tips()));
	}
	SetSpeedBtn();
}

void EventScreen::OnClickRewardIcon(NodeRef slot) {
	const std::vector<PropInfo> &items = Current().DropInfoList.items;
	// Slot "3" is entry 2. A name that reads as 0 wraps to a huge index and fails the check below.
	size_t index = ToInt(slot->name) - 1;
	if (index < items.size()) PropInfoPanel::Show(items[index].Type, items[index].ID, items[index].Num);
}
