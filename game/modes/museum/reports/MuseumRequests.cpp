/*
 * Carries the museum's traffic with the service: entering, refreshing, collecting from and
 * improving machines, reporting the layout and scores, and releasing the museum from its game.
 * Prepare brings the local state up to date, fetches the museum's info if due, and passes control
 * to Enter, which catches up on unfinished business. Answers are taken over into Museum::Instance
 * before callbacks run. Requests that grant or cost something carry a purpose and save the game
 * once applied. After unbinding, entering and reporting stop.
 */
#include "game/modes/museum/reports/MuseumRequests.h"

#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/raids/ranks/MuseumRanks.h"
#include "game/modes/museum/reports/Asking.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/FileEncryption.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Museum {

// Fires from BeginDay, once the new day's info has been taken over.
Global<Signal<>> MuseumRequests::dayBegan;

using namespace NetServices;
using Rows = Requests;

namespace {

enum : int {
	BoundElsewhere = 3484,
	BoundAlready = 3485,
	StillBound = 3492,
	IsFreed = 3519,
	WasFreed = 3520,
	ExhibitsAreAway = 3559,
	Closed = 8000
};

/// The text with the time for which the museum stays with its game.
void TellBinding(int text, const Json &data) {
	// The waiting time arrives in hours and is counted in seconds: 24 becomes 86400.
	int64_t left = SecondsLeft(data["bindTime"].Int64(), data["bindFileCD"].Int64() * 3600);
	constexpr int Units = TimeUnit::Hour | TimeUnit::Minute | TimeUnit::Second;
	Tell(Format(Word(text), TimeFormat::GetTimeFormat_3(left, Units, "", 2, false)));
}

Json Data() { return Asking::Data(); }

// No lost handler is set, so without an answer neither done nor refused runs.
void Ask(const Request &row, const Json &data, std::function<void(const Json &data)> done, std::string purpose = {},
         std::function<bool(const std::string &code, const Json &data)> refused = {}) {
	Asking{std::move(done), std::move(purpose), std::move(refused)}.Send(row, data);
}

void TakeInfo(const Json &data) {
	auto &museum = *Museum::Instance;
	museum.museumBaseInfo.Init(data["resourceBaseInfo"]);
	museum.museumResourceMachine.Init(data["resourceMachineInfo"]);
	// The configuration and the nickname are replaced only when the answer has them; the
	// maintenance state below is read from each answer and therefore set after the configuration.
	if (data.Has("config")) museum.museumConfig.Init(data["config"]);
	if (data.Has("nickName"))
		FileSaveData::Me->ThisBossOfWorld->MyName = SensitiveWords::BlockSensitiveWords(data["nickName"].AsText());
	museum.museumConfig.isMaintain = data["isMaintain"].Bool();
	museum.hasDefenseFormation = data["hasDefenseFormation"].Bool();
	museum.museumIntrusionMark.Init(data["intrusionMarkInfo"]);
	museum.museumSpoilsInfo.Init(data["spoilsInfo"]);
	museum.museumStolenInfo.InitOwn(data["stolenInfo"]);
	museum.museumTeamInfo.Init(data["teamInfo"]);
	museum.museumRecord->InitTeamRecord(data["teamRecord"]);
	// Cleared last: no refresh is pending any more, and the data now belongs to the current day.
	museum.updatingMuseumInfo = museum.awaitsNewDay = false;
}

Json InfoRequest(bool isFirst, bool isOpening) {
	auto &museum = *Museum::Instance;
	return Data()
	    .Set("firstRequst", isFirst)
	    .Set("score", museum.score + museum.museumIntrusionMark.GetReduceScore())
	    .Set("dataVersion", Museum::DataVersion)
	    .Set("fileID", int(FileSaveData::Me->ReadSaveID))
	    .Set("getMuseumInfoChannel", int(isOpening));
}

constexpr int ScoreLists[] = {MuseumRanks::Collections, MuseumRanks::CollectionsOfMonth};

/// The scores of the museum's lists, without waiting for the day's report.
void ReportScores() {
	Records<RankInfo> scores;
	std::ranges::copy_if(PlayerData::Me->RankInfoList, std::back_inserter(scores),
	                     [](auto &info) { return std::ranges::count(ScoreLists, info->type) > 0; });
	// Nothing recorded for these two lists means nothing to save or send.
	if (scores.empty()) return;
	PurchaseDropModule::SaveNow(); // one that is refused waits there for the day's report
	ServicesDataMethod::ReportAllScoreByRankInfo(scores);
}

/// The museum is known to be this game's, and open.
void Enter(const std::function<void()> &then) {
	auto &museum = *Museum::Instance;
	// During maintenance the callback is not run, so no museum screen opens.
	if (museum.museumConfig.isMaintain) return Tell(Word(Closed));
	Museum::UpdateScore();
	Museum::RecordsRankScore();
	// The exchange sets the flag and tells whether this is the first entry since it was last
	// unset.
	bool isFirst = !std::exchange(museum.wasOpened, true);
	if (isFirst) Museum::RestoreUnheard();
	then();
	// Goes through a copy, because ResourceMachineAccelerated and its answer change the list
	// itself.
	for (int id : std::vector(museum.speedUps)) { // one that would bring nothing now waits for the player's word
		auto *machine = museum.museumResourceMachine.GetResourceMachine(id);
		// A machine that is no longer known is sent too. One that is not worth speeding up now
		// stays on the list for a later entry.
		if (!machine || machine->IsWorthSpeedingUp()) Museum::ResourceMachineAccelerated(id, {});
	}
	// FillFormations stands first so that it runs each time; behind the flag it would be skipped
	// whenever the service has no formation.
	bool lackGuards = Museum::FillFormations() || !museum.hasDefenseFormation;
	// Later entries send the defence and the reports only when guards were lacking.
	if (!isFirst && !lackGuards) return;
	Museum::ChangedDefenseFormation(Museum::GetDefenseFormation(), {});
	Museum::ReportData();
	ReportScores();
}

void ForgetLikes() {
	auto &museum = *Museum::Instance;
	int today = TimeFormat::GetNowDay();
	// Stores today and compares it with the day before it: the first call on another day clears
	// the likes, further ones on the same day keep them.
	if (std::exchange(museum.nowDay, today) != today) museum.todayLikeUserList.clear();
}

// Goes to HttpRequest directly, so a refusal opens no dialog of Asking's. With any code but Done
// nothing is taken over and the callback does not run.
void AskOwn(std::function<void()> then, bool showLoading) {
	Request row = Rows::GetMuseumInfo;
	row.cover = showLoading ? Request::Opens : Request::Unseen;
	auto answered = [=](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return;
		TakeInfo(answer["data"]);
		if (then) then();
	};
	HttpRequest{.row = row, .arguments = {InfoRequest(false, false)}, .callback = answered}.Start();
}

std::string Compressed(const Json &value) { return FileEncryption::Compress::CompressString(value.Write()); }

} // namespace

void MuseumRequests::OpenMuseumPanel() {
	Prepare([] { Open<MuseumPanel>(); });
}

// The order matters: patterns and map are refreshed before the score is worked out, and the score
// has to be ready because InfoRequest sends it.
void MuseumRequests::Prepare(std::function<void()> then) {
	auto &museum = *Museum::Instance;
	if (museum.unbind) return Toast(WasFreed);
	MuseumCollection::Refresh();
	MuseumFlags::UpdateFlagPatterns();
	MuseumPlacing::InitMapData();
	Museum::UpdateScore();
	ForgetLikes();
	museum.updateMuseumInfoTime = TimeFormat::GetNowSecondsTime();
	// Fresh machine data together with a loaded configuration is enough to enter without a
	// request.
	if (!museum.museumResourceMachine.NeedUpdate() && museum.museumConfig.isInit) return Enter(then);
	auto refused = [](const std::string &code, const Json &data) {
		// The comma operator tells the player and then returns true, which marks the refusal as
		// handled. Other codes fall through to the standard dialog.
		if (code == "17617") return TellBinding(BoundElsewhere, data), true;
		if (code == "17612") return Tell(Word(BoundAlready)), true;
		return false;
	};
	Ask(
	    Rows::GetMuseumInfo, InfoRequest(!museum.museumConfig.isInit, true),
	    [=](const Json &data) {
		    TakeInfo(data);
		    Enter(then);
	    },
	    {}, refused);
}

/// The same of somebody else's museum. When that has failed once, what is known of such museums is good enough until
/// the player enters his own again.
static void GetOthersInfo(const MuseumViewData &view, std::function<void()> then, bool showLoading) {
	auto &museum = *Museum::Instance;
	bool isDue = view.Machines().OthersNeedUpdate() || museum.needUpdateMuseumInfo;
	// While a request is out, further callers go on at once with what is known instead of sending
	// another one.
	if (!isDue || museum.updatingMuseumInfo) {
		museum.needUpdateMuseumInfo = false;
		return then ? then() : void();
	}
	museum.updatingMuseumInfo = true;
	// The data itself is not needed from the callback; only the flag is released here before the
	// caller goes on.
	auto arrived = [=](const std::shared_ptr<OtherUserData> &) {
		Museum::Instance->updatingMuseumInfo = false;
		if (then) then();
	};
	Museum::GetMuseumOtherUserData(view.userID, arrived, showLoading);
	museum.needUpdateMuseumInfo = false;
}

// Somebody else's museum takes its own path. For the player's own, the callback runs at once
// unless the machines are due or a refresh was demanded.
void MuseumRequests::GetMuseumResourceInfo(std::function<void()> then, bool showLoading) {
	auto &museum = *Museum::Instance;
	museum.updateMuseumInfoTime = TimeFormat::GetNowSecondsTime();
	if (!museum.museumViewData->IsOwn()) return GetOthersInfo(*museum.museumViewData, std::move(then), showLoading);
	if (!museum.museumResourceMachine.NeedUpdate() && !museum.needUpdateMuseumInfo) return then ? then() : void();
	museum.needUpdateMuseumInfo = false;
	AskOwn(std::move(then), showLoading);
}

void MuseumRequests::BeginDay() {
	auto &museum = *Museum::Instance;
	// Stays set until TakeInfo has run, so a failed request leaves the new day still awaited.
	museum.awaitsNewDay = true;
	museum.updateMuseumInfoTime = TimeFormat::GetNowSecondsTime();
	ForgetLikes();
	AskOwn([] { (*dayBegan)(); }, false);
}

// The machines

void MuseumRequests::ReceiveResource(int machineID, std::function<void(const Records<PropInfo> &)> then) {
	// The goods are worked out from the level and output time that the answer reports for each
	// collected machine, not from the local machines, which Init has just replaced.
	auto give = [=](const Json &data) {
		Museum::Instance->museumResourceMachine.Init(data["resourceMachineInfo"]);
		Records<PropInfo> goods;
		for (const Json &taken : data["receiveData"].Elements())
			for (auto &prop : MuseumResourceMachine::ResourceMachine{.ID = taken["ID"].Int(),
			                  .lv = taken["lv"].Int(),
			                  .outputTime = taken["outputTime"].Int()}
			                      .Goods())
				if (prop->Num > 0) goods.push_back(prop);
		MuseumStolenInfo &stolen = Museum::Instance->museumStolenInfo;
		// The stolen exhibits are updated before the check below, so the reduction follows the
		// state in this answer.
		stolen.InitOwn(data["stolenInfo"]);
		stolen.OnUpdate();
		bool isWhole = stolen.stolenList.empty();
		// One missing exhibit is enough to reduce the goods, and further ones do not reduce them
		// more: the share depends on the configured value alone.
		if (int left = Museum::Instance->museumConfig.hasStolenResourceMachinePara; !isWhole) {
			Toast(Format(Word(ExhibitsAreAway), stolen.stolenList.size(), left));
			MuseumResourceMachine::Scale(goods, MuseumResourceMachine::Share(left));
		}
		// Given only after the reduction and saved at once; the callback gets the same reduced
		// amounts for display.
		for (auto &prop : goods) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
		PurchaseDropModule::SaveNow();
		TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", isWhole ? "收取资源" : "有损收取资源",
		                                             AsText(machineID));
		if (then) then(goods);
	};
	// The machine's number is part of the purpose, which keeps requests for different machines
	// apart.
	Ask(Rows::ReceiveMuseumResource, Data().Set("resourceIDList", Json::Array().Add(machineID)), give,
	    Format("museum machine {0}", machineID));
}

void MuseumRequests::UpgradeResourceMachine(int machineID, std::function<void()> then) {
	Ask(
	    Rows::UpgradeMuseumResourceMachine, Data().Set("resourceID", machineID),
	    [=](const Json &data) {
		    auto &machines = Museum::Instance->museumResourceMachine;
		    machines.InitResourceMachine(data["resourceMachine"]);
		    // The answer holds the new level, while the price stands in the row of the level
		    // before: an answer with level 5 is paid for by row 4.
		    MuseumResourceMachine::ResourceMachine before{.ID = machineID,
		                                                  .lv = data["resourceMachine"]["lv"].Int() - 1};
		    // Without a row for that level nothing is taken. Type, id and number are parallel
		    // lists, and a type of 0 or less marks an unused place.
		    if (auto *row = before.Row())
			    for (int i = 0; i < row->upgrade_type().size(); i++)
				    if (row->upgrade_type()[i] > 0)
					    BackpackModule::DeleteProp(row->upgrade_type()[i], row->upgrade_id()[i], row->upgrade_num()[i]);
		    PurchaseDropModule::SaveNow();
		    TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "升级资源机", AsText(machineID));
		    if (then) then();
	    },
	    Format("museum upgrade {0}", machineID));
}

void MuseumRequests::ResourceMachineAccelerated(int machineID, std::function<void()> then) {
	auto &waiting = Museum::Instance->speedUps;
	// Noted before sending, and only once per machine. The entry is erased when the answer has
	// been applied; until then Enter can send the speed-up again.
	if (std::ranges::count(waiting, machineID) == 0) waiting.push_back(machineID);
	Ask(
	    Rows::ResourceMachineAccelerated, Data().Set("resourceID", machineID),
	    [=](const Json &data) {
		    // Erased before the save below, so that what is saved no longer holds a finished
		    // speed-up.
		    std::erase(Museum::Instance->speedUps, machineID);
		    Museum::Instance->museumResourceMachine.InitResourceMachine(data["resourceMachine"]);
		    PurchaseDropModule::SaveNow();
		    TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "资源机加速", "*");
		    if (then) then();
	    },
	    Format("museum speed-up {0}", machineID));
}

// What visitors see

void MuseumRequests::TellScores() {
	// Before the first entry, and after unbinding, no scores are told.
	if (!Museum::Instance->wasOpened || Museum::Instance->unbind) return;
	Museum::RecordsRankScore();
	// Recording alone sends nothing; a report goes out only if one of the two lists has something
	// that was not told yet.
	if (std::ranges::any_of(ScoreLists, Ranking::HasUntold)) ReportScores();
}

void MuseumRequests::ReportData() {
	auto &museum = *Museum::Instance;
	// Only the game to which the museum belongs may send its layout.
	if (!museum.wasOpened || museum.unbind) return;
	// The score is worked out first, because it decides whether there is anything to report and is
	// itself part of the report.
	Museum::UpdateScore();
	if (museum.score < 1) return;
	Json report = Json::Object();
	for (auto [type, name] : {std::pair(PlaceType::Decoration, "decoration"), std::pair(PlaceType::Element, "element"),
	                          std::pair(PlaceType::ElementPet, "elementPet")}) {
		Json things = Json::Array();
		// Each thing becomes its id and place, so id 12 at 3, 4 is written as 12_3_4. Kinds with
		// nothing placed are left out of the report.
		for (auto &thing : museum.Placed(type)) things.Add(Format("{0}_{1}_{2}", thing->ID, thing->x, thing->y));
		if (things.Size() > 0) report.Set(name, Compressed(things));
	}
	// Unlike the lists around it, the showroom and the score are in each report that is sent.
	report.Set("showroom", FileEncryption::Compress::CompressString(SavedText(museum.museumShowroom)));
	report.Set("score", museum.score);
	Json flags = Json::Array();
	for (const MuseumFlag &flag : museum.museumFlagList)
		flags.Add(Json::Object()
		              .Set("flagType", flag.flagType)
		              .Set("currentFlagID", flag.currentFlagID)
		              .Set("selectPattern", flag.selectPattern));
	if (flags.Size() > 0) report.Set("flagList", flags);
	report.Set("date", Payload::Date()).Set("dataVersion", Museum::DataVersion);
	ServicesDataMethod::ReportMuseumData(report);
}

void MuseumRequests::ReportMuseumShowroomInfo() {
	std::string showroom = FileEncryption::Compress::CompressString(SavedText(Museum::Instance->museumShowroom));
	// Nothing is left to do on success, but the empty handler still lets Asking show a refusal.
	Ask(Rows::ReportMuseumShowroomInfo, Data().Set("showroomInfo", showroom), [](const Json &) {});
}

void MuseumRequests::UnbindMuseumFileID(std::function<void()> then) {
	auto refused = [](const std::string &code, const Json &data) {
		// Only the waiting time gets a text of its own here; any other code is left to the
		// standard dialog.
		if (code != "17615") return false;
		TellBinding(StillBound, data);
		return true;
	};
	Ask(
	    Rows::UnbindMuseumFileID, Data().Set("fileID", int(FileSaveData::Me->ReadSaveID)),
	    [=](const Json &) {
		    Tell(Word(IsFreed));
		    // From now on Prepare turns the player away, and TellScores and ReportData send
		    // nothing for this game.
		    Museum::Instance->unbind = true;
		    if (then) then();
	    },
	    {}, refused);
}

}
