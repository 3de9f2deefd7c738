/*
 * Lists the events that the suit has come upon, and shows the chosen one with its hint and a
 * button that acts on it. ClickEventID holds the choice, and the right side is drawn from it.
 * Frame adds new events and refreshes all states, since cooldowns and gathering run on while the
 * panel is open. The rules lie in MiningEvents; the panel picks the call by the event's type, and
 * OnClickTrueBtn tests again what the button's look only suggests.
 */
#include "game/modes/handymen/mining/MiningEventListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/CityRecords.h"
#include "game/modes/handymen/mining/MiningEvents.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/armour_attribute_def.h"
#include "tables/tar_pits_event.h"

#include <algorithm>

COMPONENT_NAME(MiningEventListPanel)
SCREEN(MiningEventListPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"Right/True", Screen::Free}})

namespace {

using Events = MiningEvents;
enum {
	Rests = 1540,
	BlocksTheWay = 2071,
	MayBreak = 2074,
	Smokes = 2102,
	Metres = 2149,
	NothingNow,
	LeftOfIt = 2157,
	StillGathers = 2159,
	IsDealtWith,
	Gathers = 2166,
	AllGathered
};

} // namespace

void MiningEventListPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Right/True", [this] { OnClickTrueBtn(); });
	// A fight is fought outside this panel, so its outcome reaches the right side through this
	// event.
	EventFight::ended->Add(*this, [this](FightType, bool) { InitEventState(); });
	InitEventList();
	InitRight();
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "进入挖掘记录室", "*");
}

/// The suit digs on meanwhile: what it comes upon is added below.
void MiningEventListPanel::InitEventList() {
	auto open = Events::GetMiningEventList();
	std::ranges::stable_sort(open, {}, [](int event) { return Events::Row(event)->event_depth(); });
	NodeRef list = At("List/Viewport/Content");
	// Chooses the shallowest event when nothing is chosen yet. A choice already made is kept while
	// the list grows.
	if (ClickEventID == 0 && !open.empty()) ClickEventID = open[0];
	for (int event : open) {
		// An entry bears its event's id as its name, which makes this method fit to run every
		// frame: what is there is skipped. A newcomer goes to the end, even if it lies less deep
		// than the others.
		if (list->Child(AsText(event))) continue;
		auto *row = Events::Row(event);
		NodeRef entry = PanelUtil::CloneObj(At("Item"), list);
		entry->name = AsText(event);
		entry->Find<Image>("Icon")->sprite = LoadSprite::GetMiningEventIcon("EventIcon_" + AsText(row->event_type()));
		entry->Find<Text>("Text")->text =
		    AsText(row->event_depth()) + Word(Metres) + "\n" + DescFormat::GetDesc(row->event_name());
		entry->Find<Button>("")->click.Set([this, event] {
			ClickEventID = event;
			InitEventClickState();
			InitRight();
		});
	}
	SetText("Null", list->Count() ? "" : Word(NothingNow));
	InitEventClickState();
}

void MiningEventListPanel::InitEventClickState() {
	for (const NodeRef &entry : At("List/Viewport/Content")->Children())
		entry->At("Click")->Show(entry->name == AsText(ClickEventID));
}

void MiningEventListPanel::InitEventState() { InitRight(); }

void MiningEventListPanel::Frame() {
	constexpr Color Opaque{1, 1, 1, 1}, Faint{1, 1, 1, 0.5f};
	// Comes first, so that an entry added now gets its colour and marks in the same frame.
	InitEventList();
	for (const NodeRef &entry : At("List/Viewport/Content")->Children()) {
		// Turns the name given in InitEventList back into the id; renaming entries would break
		// this and the selection mark.
		int event = ToInt(entry->name);
		bool isFinished = Events::IsFinished(event);
		bool waits = Events::GetFailNowCDTime(event) > 0 || Events::IsGathering(event);
		entry->Find<Image>("Icon")->color = !isFinished && waits ? Faint : Opaque;
		entry->At("Done")->Show(isFinished);
		entry->At("RedPoint")->Show(!isFinished && Events::IsUrgent(event));
	}
	InitRight();
}

void MiningEventListPanel::InitRight() {
	auto *row = Events::Row(ClickEventID);
	// An id without a row, as before the first choice, hides the right side, and nothing below is
	// touched.
	At("Right")->Show(row);
	if (!row) return;
	int kind = row->event_type();
	SetText("Right/Title", DescFormat::GetDesc(row->event_name()));
	SetText("Right/Desc", DescFormat::GetDesc(row->event_desc()));
	bool isFinished = Events::IsFinished(ClickEventID);
	SetText("Right/Hint", isFinished ? "" : Hint(kind));
	Find<Image>("Right/Picture")->sprite = LoadSprite::GetMiningEventIcon("EventBG_" + AsText(kind));
	bool gathers = !isFinished && Events::IsGathering(ClickEventID);
	bool isReady = gathers && Events::GetEvent4NeedTime(ClickEventID) <= 0;
	// While something is gathering there is nothing to press; the button returns when the time is
	// up, then as a claim.
	At("Right/True")->Show(!gathers || isReady);
	ShowAsReady(At("Right/True"), !isFinished && !IsRefused(kind));
	At("Right/True/RedPoint")->Show(isReady);
	// The order matters: finished goes before ready, and ready before the kind, so a gathering
	// event reads Start, then Claim, then Done.
	SetText("Right/True/Text", Word(isFinished               ? Words::Done
	                                : isReady                ? Words::Claim
	                                : kind == Events::Fight  ? Words::Fight
	                                : kind == Events::Reward ? Words::Confirm
	                                                         : Words::Start));
}

/// A broken suit breaks nothing open, and gathers one thing at a time.
bool MiningEventListPanel::IsRefused(int kind) {
	if (kind == Events::BreaksThrough) return Mining().Hp < 1;
	// Another gathering stands in the way only while it still has time left. Once that is up the
	// button is free, because OnClickGathering settles the old one first.
	return kind == Events::Gathering && Mining().IsMiningEvent4 &&
	       Events::GetEvent4NeedTime(Mining().MiningEvent4ID) > 0;
}

std::string MiningEventListPanel::Hint(int kind) const {
	auto *row = Events::Row(ClickEventID);
	switch (kind) {
	case Events::Fight: {
		double left = Events::GetFailNowCDTime(ClickEventID);
		return (left > 0 ? Word(Rests) + Word(Words::Colon) + Countdown(left) : "") + "\n" + Word(BlocksTheWay);
	}
	case Events::BreaksThrough: {
		// The event names the attribute that it tests. The hint sets the suit's value against the
		// one asked for, then gives the chance in percent.
		auto *tested = CSV::armour_attribute_def::Find(row->event_judge_id());
		return Format("{0}{1}{2}/{3}{4}{5}{6}%\n{7}", tested ? DescFormat::GetDesc(tested->name()) : "",
		              Word(Words::Colon), ArmorModule::GetArmorAttrib(ArmorModule::Suit, row->event_judge_id()),
		              row->event_judge_num(), Punctuation::Comma(), ToLower(Word(Words::ChanceIs)),
		              Events::BreakThroughChance(ClickEventID), Word(MayBreak));
	}
	case Events::Gathering: {
		int stock = row->collect_stock();
		// A stock below 1 means that there is no limit. Otherwise what has been gathered is taken
		// off: a stock of 50 with 20 gathered leaves 30.
		std::string left =
		    stock < 1 ? ToLower(Word(Words::NoLimit)) : AsText(stock - Events::GetMiningEvent4FinishNum(ClickEventID));
		// The time left falls below 0 once gathering is done, so it is held at 0 for the
		// countdown.
		return Format(Word(LeftOfIt), Countdown(std::max(Events::GetEvent4NeedTime(ClickEventID), 0.0)), left);
	}
	default: return "";
	}
}

void MiningEventListPanel::OnClickTrueBtn() {
	auto *row = Events::Row(ClickEventID);
	if (!row) return;
	if (Events::IsFinished(ClickEventID)) return Toast(IsDealtWith);
	Mining().EventID = ClickEventID;
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "点击记录室事件", Split(row->event_name(), "#")[0]);
	switch (row->event_type()) {
	case Events::Fight:
		// After a lost fight the event has to rest. Until then the button offers an advert that
		// shortens the wait, and the event's id is stored before that offer opens.
		if (Events::GetFailNowCDTime(ClickEventID) <= 0) {
			if (auto panel = Open<SkillSetPanel>())
				panel->Init(Events::Opponent(ClickEventID), 0, false, false, FightType::科技迷城事件);
		} else {
			PlayerData::Me->ThisAdvertisementInfo->MiningEventID = ClickEventID;
			if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::挖掘战斗事件CD加速);
		}
		break;
	case Events::Reward: Events::Claim(ClickEventID); break;
	case Events::BreaksThrough:
		// Refused here as well, because drawing the button as not ready doesn't take its click
		// away. Returning skips the refresh, as nothing has changed.
		if (Mining().Hp < 1) return Toast(Words::ArmourIsBroken);
		Toast(Events::BreakThrough(ClickEventID) ? Words::BrokenThrough : Smokes);
		break;
	case Events::Gathering: OnClickGathering(); break;
	default: break;
	}
	InitEventState();
}

/// One thing is gathered at a time, and only that one tells whether it is done. Another begins as soon as it is.
void MiningEventListPanel::OnClickGathering() {
	if (Mining().IsMiningEvent4) {
		// Read before the update, which may settle the gathering and change the record.
		int before = Mining().MiningEvent4ID;
		if (!Events::UpdateEvent4State()) return Toast(StillGathers);
		Toast(AllGathered);
		// A click on the event that has just been settled only collects it. If event 7 is done and
		// the player clicks 9, then 7 is settled, and 9 begins below with the same click.
		if (before == ClickEventID) return;
	}
	Events::MiningEvent4Start(ClickEventID);
	Toast(Gathers);
}
