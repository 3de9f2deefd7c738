/*
 * Lists a museum's raids under three tabs and leads from a row to the museums of those involved.
 * Init stores the shared MuseumRecord and selects the first tab; from then on, each change of tab,
 * return to the panel or new day rebuilds the rows from it through InitContent and AddRecord. The
 * rows' buttons note the chosen record in museumRecord->currentRecord, and a revenge also sets
 * Museum's isRevenge, before the other museum is opened.
 */
#include "game/modes/museum/raids/records/MuseumRecordPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SelectOperationPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/museum_plunder_assessment.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumRecordPanel)
SCREEN(MuseumRecordPanel, .taps = Screen::Guided, .parts = {{"Tags", Screen::Free}})

using TeamRecord = MuseumRecord::TeamRecord;

void MuseumRecordPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	// ShowRevenge looks at the revenges left and the age of a record while a row is being built,
	// so rows that stand over a change of day need building again.
	Museum::dayBegan->Add(*this, [this] { InitContent(); });
	for (Tag tag : {Intrusion, Defense, Team})
		OnClick(Format("Tags/{0}", int(tag)), [this, tag] {
			// A tap on the open tab is ignored, so the list is neither rebuilt nor scrolled back.
			if (tag != currentTag) OnClickTag(tag);
		});
}

/// Back from a visit, on which he may have raided somebody.
void MuseumRecordPanel::Shown() {
	Dialog::Shown();
	// museumRecord is null until Init has run, and InitContent reads through it without a check.
	if (museumRecord) InitContent();
}

void MuseumRecordPanel::Init(const std::shared_ptr<MuseumRecord> &record) {
	museumRecord = record;
	OnClickTag(Intrusion);
}

void MuseumRecordPanel::OnClickTag(Tag tag) {
	// Must be set before InitContent, which picks the list by it.
	currentTag = tag;
	for (Tag other : {Intrusion, Defense, Team}) ShowAsTab(At(Format("Tags/{0}", int(other))), other == tag);
	Find<Scroll>("RecordList")->SetPosition({0, 1});
	InitContent();
}

/// The newest first.
void MuseumRecordPanel::InitContent() {
	// A copy of the list of pointers: sorting it leaves the order in museumRecord alone, while the
	// records themselves are shared.
	Records<Record> records =
	    currentTag == Intrusion ? museumRecord->intrusionRecordList : museumRecord->defenseRecordList;
	if (currentTag == Team) records.assign(museumRecord->teamRecordList.begin(), museumRecord->teamRecordList.end());
	std::ranges::stable_sort(records, std::greater(), [](auto &record) { return record->time; });
	Util::RemoveChildren(Find<Scroll>("RecordList")->Content());
	At("Null")->Show(records.empty());
	for (auto &record : records) AddRecord(record);
}

/// What was won or lost, as the player got it.
static Records<PropInfo> GoodsOf(const MuseumRecord::Record &record, const TeamRecord *team, bool isDefense) {
	// A defender lost the plunder alone, so neither the fixed goods nor the raider's multiplier
	// enter here.
	if (isDefense) return MuseumResourceMachine::GoodsOf(record.plunderInfo);
	return team ? team->OwnGoods() : record.Goods();
}

static std::string NameOf(const TeamRecord &record) {
	enum { With = 3572, WereHere, TookAlong };
	switch (record.type) {
	case TeamRecord::Led: return Format(Word(With), record.teammateNickName, record.nickName, record.OwnPercent());
	case TeamRecord::Suffered: return Format(Word(WereHere), record.nickName, record.teammateNickName);
	case TeamRecord::Followed:
		return Format(Word(TookAlong), record.teammateNickName, record.nickName, record.OwnPercent());
	}
	// type is a plain number from the service; one outside the enum gives an empty name.
	return "";
}

void MuseumRecordPanel::AddRecord(const std::shared_ptr<Record> &record) {
	enum { TheyWon = 3425, YouWon = 3424, YouHeld = 3435, Points = 3461 };
	// The cast holds because InitContent fills the Team tab from teamRecordList alone. Record has
	// no virtual methods, so the type cannot be asked of the object itself.
	auto *team = currentTag == Team ? static_cast<const TeamRecord *>(record.get()) : nullptr;
	bool isDefense = currentTag == Defense || (team && team->type == TeamRecord::Suffered);
	NodeRef item = Util::CloneObj(At("Item"), Find<Scroll>("RecordList")->Content());
	Records<PropInfo> goods = GoodsOf(*record, team, isDefense);
	item->Find<Text>("Time")->text = DateText(record->time);
	item->Find<Text>("Star")->text = AsText(record->star) + "★";
	item->Find<Text>("Name")->text = team ? NameOf(*team) : record->nickName;
	item->Find<RewardList>("PropList")->Show(goods);
	bool isOver = record->star >= 1;
	item->Find<Text>("Text")->text = isOver ? Word(isDefense ? TheyWon : YouWon) + Word(Words::Colon) : "";
	// Used for two cases: a raid without a star has failed, and a won raid without goods says that
	// there were none. A defence with 0 stars reads YouHeld, one with 2 stars and no loss reads
	// the word for none.
	item->Find<Text>("Fail")->text = !isOver         ? Word(isDefense ? YouHeld : Words::AttackFailed)
	                                 : goods.empty() ? Word(Words::None)
	                                                 : "";
	if (auto *row = MuseumRecord::Assessment(record->star)) {
		int usual = team ? 0 : isDefense ? row->defense_integral() : row->intrusion_integral();
		// The record's own points go before those of the row. Zero is shown as "+0", while a
		// negative number brings its own sign. Without a row the text stays as the template has
		// it.
		int points = record->intrusionIntegral.value_or(usual);
		item->Find<Text>("Integrate")->text = Word(Points) + (points >= 0 ? "+" : "") + AsText(points);
	}
	item->At("IntoButton")->Show(museumRecord->isMine);
	item->Find<Button>("IntoButton")->click.Set([this, record] { OnClickVisitMuseum(record); });
	ShowRevenge(item, record, !goods.empty());
}

/// For a week, once for each, and only where something was lost.
void MuseumRecordPanel::ShowRevenge(const NodeRef &item, const std::shared_ptr<Record> &record, bool hasGoods) {
	constexpr int64_t Week = 7 * 24 * 3600;
	auto &museum = *Museum::Instance;
	bool isOwnDefense = currentTag == Defense && museumRecord->isMine;
	// revengeList holds the times of records already avenged, since the time tells one record from
	// another.
	bool isRevenged = isOwnDefense && std::ranges::count(museum.revengeList, record->time) > 0;
	auto *row = MuseumRecord::Assessment(record->star);
	item->At("Revenged")->Show(isRevenged);
	// The row is tested before its percentage is read, as Assessment may return null. Week is
	// 604800 seconds, although record->time counts milliseconds.
	item->At("RevengeButton")
	    ->Show(isOwnDefense && !isRevenged && hasGoods && museum.museumBaseInfo.revengeTimes >= 1 && row &&
	           row->loss_assets_percent() >= 1 && SecondsLeft(record->time, Week) > 0);
	item->Find<Button>("RevengeButton")->click.Set([this, record] { OnClickRevenge(record); });
}

void MuseumRecordPanel::OnClickVisitMuseum(const std::shared_ptr<Record> &record) {
	constexpr int Whose = 3575;
	if (!museumRecord->isMine) return;
	museumRecord->currentRecord = record;
	if (currentTag != Team) return Museum::OpenMuseumPanelByOtherUser(record->userID);
	auto &team = static_cast<const TeamRecord &>(*record);
	std::vector<SelectOperationPanel::Operation> choices;
	// A team's record can lead to two museums, the other side's and the teammate's. An ID of 0
	// stands for nobody and is left out; if none remains, no dialog opens.
	for (auto [user, name] :
	     {std::pair(team.userID, team.nickName), std::pair(team.teammateUserID, team.teammateNickName)})
		if (user > 0)
			choices.push_back({.name = name, .clickCallback = [user] { Museum::OpenMuseumPanelByOtherUser(user); }});
	if (choices.empty()) return;
	if (auto panel = Open<SelectOperationPanel>()) panel->Init(Word(Whose), std::move(choices), true);
}

void MuseumRecordPanel::OnClickRevenge(const std::shared_ptr<Record> &record) {
	constexpr int NoneLeft = 3393;
	auto &museum = *Museum::Instance;
	if (!museumRecord->isMine) return;
	// Checked again, because the row may have been built before the last revenge was spent.
	if (museum.museumBaseInfo.revengeTimes < 1) return Toast(NoneLeft);
	museumRecord->currentRecord = record;
	// Set together with currentRecord before the visit begins, so that both are in place while the
	// museum opens.
	museum.isRevenge = true;
	Museum::OpenMuseumPanelByOtherUser(record->userID);
}

}
