/*
 * Builds the list of a scene's herds, with a field and a slider for each mastered one, and starts
 * the gathering. Init first lets the map data prepare the counts, then makes one item per event
 * and ends with InitDown, which totals the wear for the lower bar. A change in either control goes
 * straight into the event's data and then through InitDown again. Warn raises IsShowEquipHint,
 * which decides whether the button asks before it runs.
 */
#include "game/fight/encounters/gathering/AutomaticAcquisitionPanel.h"

#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionMapData.h"
#include "game/fight/encounters/gathering/BagGear.h"
#include "game/fight/encounters/rules/Chance.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Monster.h"
#include "tables/instance_event_def.h"

COMPONENT_NAME(AutomaticAcquisitionPanel)

namespace {

enum GatheringText : int {
	ThereAre = 153,
	ByHandOnce = 2876,
	WearsOut = 2878,
	ToolsAreLow = 2889,
	TakesACard = 2979,
	BeatItFirst = 2980,
	GatherItFirst = 2981,
	ChooseSomething = 2984,
};

bool HasCard() { return MonthCardManager::Runs() || MonthCardManager::AcquisitionCardIsHave(); }

void OfferCard() {
	constexpr int GatheringPacks = 10;
	// The roll is made just for a player without a card, and MayInterrupt is asked last, once the
	// roll is won.
	if (!HasCard() && WinsRoll(NoviceBenefit::PushMultipleGiftProbability(GatheringPacks)) &&
	    NoviceBenefit::MayInterrupt())
		NoviceBenefit::PushMultipleGift(GatheringPacks, nullptr);
}

} // namespace

void AutomaticAcquisitionPanel::Created() {
	MonthCardManager::Present().IsClickAutomaticAcquisition = true;
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Down/TrueBtn", &AutomaticAcquisitionPanel::OnClickTrueBtn);
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitDown(); }); // perhaps a card
}

void AutomaticAcquisitionPanel::FirstFrame() { OfferCard(); }

void AutomaticAcquisitionPanel::Init(int mapID) {
	MapID = mapID;
	IsShowEquipHint = false;
	AutomaticAcquisitionMapData::Of(MapID).Prepare(MapID);
	NodeRef list = At("Content/Scroll View/Viewport/Content");
	// Init runs again after a gathering, so the old items have to go first.
	Util::RemoveChildren(list);
	for (int event : AutomaticAcquisitionMapData::EventsOf(MapID))
		InitEventItem(Util::CloneObj(At("Content/Item"), list), event);
	InitDown();
}

void AutomaticAcquisitionPanel::InitEventItem(NodeRef item, int EventID) {
	auto *row = CSV::instance_event_def::Get(EventID);
	MonsterKind target = *MonsterKind::Of(Monster::GetStrengthenMonsterID(row->event_target()));
	int kind = row->event_type();
	bool isMastered = AutomaticAcquisitionMapData::IsMastered(EventID);
	item->name = AsText(EventID);
	item->Find<Image>("Icon")->sprite = target.Portrait();
	item->At("Content")->Show(isMastered);
	for (const char *locked : {"UnLockDesc", "Mask"}) item->At(locked)->Show(!isMastered);
	// A locked item gets advice instead of controls and is done here. Prepare makes entries for
	// mastered events alone, so the pointer looked up below could be null for this one.
	if (!isMastered) {
		std::string advice = Format(Word(kind == EventKind::Fight ? BeatItFirst : GatherItFirst), target.name);
		item->Find<Text>("UnLockDesc")->text = kind == EventKind::Fight ? advice : Word(ByHandOnce) + target.name;
		item->Find<Button>("UnLockDesc")->click.Add([advice] { Toast(advice); });
		return;
	}

	NodeRef content = item->At("Content");
	Event event = AutomaticAcquisitionMapData::Of(MapID).EventDatas[AsText(EventID)];
	bool wears = kind != EventKind::PickUp;
	content->Find<Text>("Name")->text = target.name;
	Uncovered::Keep(content->Find<Text>("Num"), [event] { return Word(ThereAre) + AsText(event->GetRaceNum()); });
	content->Find<Text>("EquipWearTitle")->text = wears ? Word(WearsOut) : "";
	for (const char *wear : {"Equip", "EquipWear"}) content->At(wear)->Show(wears);
	content->Find<Image>("Equip")->sprite = LoadSprite::GetCommen("Event_" + AsText(kind));
	BindCount(content, event);
}

/// What is typed counts as it stands, also beyond the size of the herd.
void AutomaticAcquisitionPanel::BindCount(NodeRef content, Event event) {
	auto field = content->Find<InputField>("InputField");
	auto slider = content->Find<Slider>("Slider");
	auto showShare = [=] {
		// Typing 12 for a herd of 8 gives a share of 1.5; an empty herd gives 0 instead of a
		// division by zero.
		int all = event->GetRaceNum();
		slider->SetQuiet(all < 1 ? 0 : float(event->Num) / float(all));
	};
	field->SetQuiet(AsText(event->Num));
	showShare();
	ShowCount(content, *event);

	auto choose = [=, this](int count) {
		// This is the object that EventDatas holds, so the sums in InitDown already see the new
		// count.
		event->Num = count;
		ShowCount(content, *event);
		if (event->Kind() != EventKind::Fight) {
			int need = event->GetUseEquipDurability(), have = BagGear::AllDurability(event->GetEventEquipType());
			content->Find<Image>("Equip")->color = Warn(need, have, have * 0.5 < need);
		}
		// Has to come last: it clears the flag that Warn may just have set and judges anew by the
		// totals of each kind, not by this one herd.
		InitDown();
	};
	field->changed.Add([=](const std::string &text) {
		// The choice goes first, because showShare reads the new Num. The field is left as it was
		// typed.
		choose(ToInt(text));
		showShare();
	});
	slider->changed.Add([=](float share) {
		// Fractions are cut off: half of a herd of 5 is 2, and the field then shows 2 while the
		// slider stays where it was put.
		choose(Truncate(float(event->GetRaceNum()) * share));
		field->SetQuiet(AsText(event->Num));
	});
}

void AutomaticAcquisitionPanel::ShowCount(NodeRef content, const AutomaticAcquisitionEventData &event) {
	int all = event.GetRaceNum();
	// The product is taken in 64 bits, since a typed count above 21474836 times 100 would not fit
	// an int. A count of 12 for a herd of 8 shows 150%.
	content->Find<Text>("Slider/Progress")->text = AsText(all < 1 ? 0 : int64_t(event.Num) * 100 / all) + "%";
	content->Find<Text>("EquipWear")->text = AsText(event.GetUseEquipDurability());
}

void AutomaticAcquisitionPanel::InitDown() {
	IsShowEquipHint = false; // he may have chosen fewer
	ShowAsReady(At("Content/Down/TrueBtn"), HasCard() && AutomaticAcquisitionMapData::Of(MapID).GetEventNum() > 0);
	// Fights are not among these kinds, so the wear of weapons and clothes raises no warning.
	for (int kind : {EventKind::Fell, EventKind::Dig, EventKind::Collect}) {
		std::string label = "Content/Down/Event_" + AsText(kind);
		int need = AutomaticAcquisitionMapData::Of(MapID).DurabilityFor(kind);
		int have = BagGear::AllDurability(EventKind::ToolType(kind));
		SetText(label + "/Text", AsText(need));
		// Without the test for need, a kind that is not used would turn yellow and raise the hint
		// when the bag has no such tool, as 0 <= 0 holds. With 100 in the bag, a need of 50 is
		// yellow and one of 101 red.
		Find<Image>(label)->color = need > 0 ? Warn(need, have, have * 0.5 <= need) : Color();
	}
}

/// Red when the tools will not last, yellow when it takes much of them.
Color AutomaticAcquisitionPanel::Warn(int need, int have, bool isMuch) {
	// Added to what is already set, so one kind that runs short is enough, whatever the kinds
	// after it say.
	IsShowEquipHint |= have < need || isMuch;
	return have < need ? Color::Hex(0xFF0000) : isMuch ? Color::Hex(0xFFEB04) : Color();
}

void AutomaticAcquisitionPanel::OnClickTrueBtn() {
	if (!HasCard()) {
		Toast(TakesACard);
		return OfferCard();
	}
	if (!IsShowEquipHint) return AutomaticAcquisition();
	// This panel may be gone by the time the question is answered, hence Me, tested, instead of a
	// captured this.
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(ToolsAreLow), [] {
			if (Me) Me->AutomaticAcquisition();
		});
}

void AutomaticAcquisitionPanel::AutomaticAcquisition() {
	auto &chosen = AutomaticAcquisitionMapData::Of(MapID);
	if (chosen.GetEventNum() < 1) return Toast(ChooseSomething);
	chosen.Acquisition();
	// The run has changed herds and tools, so counts, items and warnings are made anew, starting
	// from the LastNum just noted.
	Init(MapID);
	TalkingDataMoudle::GameMonitorByKeyValuePair("自动采集", "地图id", AsText(MapID));
}
