/*
 * Keeps the line-ups of other players for the running week and fetches them in two stages.
 * GetWheelBattleData brings users and rounds for all stages, along with the rewards that the
 * player has earned. GetLevelSuggestData later brings names and snapshots for one stage and keeps
 * them until the language changes or the line-ups are loaded anew. When a stage is won, IsReport
 * decides whether the win is worth sending.
 */
#include "game/modes/wheelbattle/Suggestions.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>

namespace WheelBattle {

using NetServices::Payload;

namespace {

constexpr size_t MostForAStage = 3;

// Stable, so that line-ups with equal rounds stay in the order in which they came.
void Sort(std::vector<SuggestData> &list) { std::ranges::stable_sort(list, {}, &SuggestData::round); }

std::vector<Suggestions::Earned> Grant(const Json &codes) {
	std::vector<Suggestions::Earned> all;
	for (const Json &text : codes.Elements()) {
		int code = ToInt(text.AsText());
		auto *stage = WheelStages::GetTab(WheelStages::LayerOf(code), WheelStages::LevelOf(code));
		// A code that the table does not know earns nothing, and the others are still granted.
		if (!stage) continue;
		auto items = DropModule::AnalysisDrop_3(stage->suggest_drop_id(), stage->suggest_reward_coefficient());
		DropModule::AddDropProp(items, false, 1);
		all.push_back({stage->layer(), stage->level(), items});
	}
	// One save for all grants together, and none when nothing was granted.
	if (!all.empty()) PurchaseDropModule::SaveNow();
	return all;
}

} // namespace

// Rounds are held between 1 and 30, so 0 counts as 1 and 45 as 30. The snapshots stay null until
// SetDetailedInfo.
void SuggestLevelData::SetBaseInfo(const Json &entries) {
	constexpr int FewestRounds = 1, MostRounds = 30;
	for (const Json &entry : entries.Elements())
		suggestDataList.push_back({.userID = ToInt(entry["userID"].AsText()),
		                           .round = std::clamp(ToInt(entry["round"].AsText()), FewestRounds, MostRounds)});
	Sort(suggestDataList);
}

void SuggestLevelData::SetDetailedInfo(const Json &entries) {
	language = FileSaveData::Me->GSystem.language;
	for (const Json &entry : entries.Elements()) {
		int user = ToInt(entry["userID"].AsText());
		auto found = std::ranges::find(suggestDataList, user, &SuggestData::userID);
		// Matched by user: a known one is overwritten, an unknown one is appended.
		SuggestData &one = found == suggestDataList.end() ? suggestDataList.emplace_back() : *found;
		one = {.userID = user,
		       .round = ToInt(entry["round"].AsText()),
		       .nickName = SensitiveWords::BlockSensitiveWords(entry["nickName"].AsText()),
		       .data = entry["data"].IsObject() ? entry["data"] : Json(),
		       .head = Payload::Unquoted(entry["head"])};
	}
	// Comes after the loop, so that it also catches users from SetBaseInfo whom the answer did not
	// mention.
	std::erase_if(suggestDataList, [](const SuggestData &one) { return one.data.IsNull(); });
	Sort(suggestDataList);
}

bool SuggestLevelData::IsReport(int round) const {
	auto own = std::ranges::find(suggestDataList, ToInt(FileSaveData::UserID()), &SuggestData::userID);
	// A full stage takes a win that beats at least one of its line-ups: with rounds 4, 6 and 9, a
	// win in 8 is reported and one in 9 is not. Below three, the player's own entry decides: if it
	// says 5, a win in 5 or fewer is reported, and without an entry any win is.
	if (suggestDataList.size() >= MostForAStage)
		return std::ranges::any_of(suggestDataList, [round](const SuggestData &one) { return one.round > round; });
	return own == suggestDataList.end() || own->round >= round;
}

const SuggestLevelData *Suggestions::Of(int layer, int level) const {
	for (const auto &stage : stages)
		if (stage->layer == layer && stage->level == level) return stage.get();
	return nullptr;
}

bool Suggestions::HasAny(int layer, int level) const {
	const SuggestLevelData *stage = Of(layer, level);
	return stage && !stage->suggestDataList.empty();
}

bool Suggestions::HasAny(int layer) const {
	return std::ranges::any_of(
	    stages, [layer](const auto &stage) { return stage->layer == layer && !stage->suggestDataList.empty(); });
}

bool Suggestions::IsLoaded() const { return !stages.empty() && week == TimeFormat::GetNowTimeStampWeeks(); }

void Suggestions::Take(const Json &answer) {
	stages.clear();
	week = TimeFormat::GetNowTimeStampWeeks();
	Json all = Payload::Unquoted(answer["data"]);
	// Each row of the table gets its stage, even without line-ups, so after loading Of returns
	// null only for stages outside the table.
	for (const auto &row : CSV::wheel_battle_def::ms_table) {
		auto stage = std::make_shared<SuggestLevelData>();
		stage->layer = row.layer();
		stage->level = row.level();
		std::string code = AsText(WheelStages::Code(row.layer(), row.level()));
		if (all.Has(code))
			stage->SetBaseInfo(Payload::Unquoted(all[code]));
		else if (row.layer() == 1 && row.level() == 1)
			stage->SetDefault();
		stages.push_back(stage);
	}
}

void Suggestions::GetWheelBattleData(std::function<void(const std::vector<Earned> &)> callback) {
	// The wheel battle can be fought offline, so nobody is told that the service is missing.
	bool canBeAsked = NetServices::Requests::GetWheelBattleData.CanBeSent();
	// The caller is called back at once with nothing earned, so it can go on in the same way
	// whether or not there was a request.
	if (WheelBattle::Instance->suggestions.IsLoaded() || !canBeAsked) return callback({});
	ServicesDataMethod::GetWheelBattleData([callback = std::move(callback)](const Json &answer) {
		// The week stays untouched here, so the next call asks again.
		if (answer.IsNull()) return callback({});
		// Taken in before the callback, which can therefore already look up the stages.
		WheelBattle::Instance->suggestions.Take(answer);
		callback(Grant(Payload::Unquoted(answer["suggestReward"])));
	});
}

void Suggestions::GetLevelSuggestData(int layer, int level, std::function<void(const SuggestLevelData &)> callback) {
	// A shared pointer, because Take may clear the list while the answer is on its way; the
	// callback then still has a stage to fill.
	std::shared_ptr<SuggestLevelData> stage;
	for (const auto &one : WheelBattle::Instance->suggestions.stages)
		if (one->layer == layer && one->level == level) stage = one;
	if (!stage) return;
	// The language starts at -1, so the first look asks the service. Later looks use what is
	// stored, until the player changes the language.
	if (stage->language == FileSaveData::Me->GSystem.language) return callback(*stage);
	ServicesDataMethod::GetWheelBattleLevelData(layer, level, [=](const Json &answer) {
		if (!answer.Has("data")) return; // the player has been told, and can ask again
		stage->SetDetailedInfo(Payload::Unquoted(answer["data"]));
		callback(*stage);
	});
}

} // namespace WheelBattle
