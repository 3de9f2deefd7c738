// The player's line-ups on the islands, and the report of how they fared.

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/DropModule.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Purposes.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

#include <algorithm>

namespace IslandsPlunder {

using NetServices::CodeOf;

static constexpr auto Kind = PetProjectionType::群岛掠夺;

namespace {

/// What a fight left under "IslandsPlunder_1005_1000023" for the next one against the same holder.
struct SavedPlace {
	int island = 0;
	std::string user;
};

std::optional<SavedPlace> ReadKey(const std::string &key) {
	std::vector<std::string> parts = Split(key, "_");
	if (parts.size() != 3 || parts[0] != "IslandsPlunder") return {};
	return SavedPlace{ToInt(parts[1]), parts[2]};
}

/// Puts the pet back where it stood against the one who holds the island now. Places against others are forgotten.
void RestorePlace(Pet &pet, const Island &island) {
	std::vector<std::string> stale;
	for (const auto &[key, place] : *pet.otherProjectionDataDic) {
		auto saved = ReadKey(key);
		if (!saved) continue;
		auto known = IslandsPlunder::Instance->Find(saved->island);
		bool isHere = saved->island == island.id;
		int holder = isHere ? island.plunderUserID : known ? known->plunderUserID : ToInt(saved->user);
		if (saved->user != AsText(holder))
			stale.push_back(key);
		else if (isHere)
			pet.ProjectionDataDic[KeyOf(Kind)] = place;
	}
	for (const std::string &key : stale) pet.otherProjectionDataDic->Erase(key);
}

} // namespace

void IslandsPlunder::InitPet(const Island *island) {
	PetData::PetAllDownByType(Kind);
	for (const auto &pet : PlayerData::GetPetHouse()) {
		std::erase_if(pet->islandList, [this](int id) {
			return !std::ranges::count(userIslandInfo.occupyed, id) && !userIslandInfo.WaitsFor(id);
		});
		pet->unitListShow = pet->islandList.empty();
		if (island && pet->unitListShow) RestorePlace(*pet, *island);
	}
}

Json IslandsPlunder::GetBattleFormation() { return PVPModule::GetBattleFormation(Kind); }

namespace {

constexpr int DoesNotCount = 3394;

using Answered = std::function<void(const Json &)>;

void SendReport(const Json &report, int times, const Answered &answered);

void GiveUp(const Json &report, std::function<void()> takenBack) {
	NetServices::HttpRequest::GiveUp(Purposes::IslandFight(report["islandID"].Int(), report["date"].Int64()),
	                                 std::move(takenBack));
}

/// Meanwhile the hero may have died, and his game may be over for good: the next one gets nothing of his.
Task SendAgain(Json report, int times, Answered answered) {
	constexpr int Pause = 20;
	auto island = IslandsPlunder::Instance->Find(report["islandID"].Int());
	co_await RealSeconds(Pause);
	bool isSameGame = IslandsPlunder::Instance->Find(report["islandID"].Int()) == island;
	isSameGame ? SendReport(report, times, answered) : GiveUp(report, {});
}

/// The settlement tells it, unless the player has left that before the answer came. By then he may have given up the
/// island, too.
void Tell(const Island &island, const Records<PropInfo> &goods) {
	constexpr int IsYours = 9501;
	if (NewFightPanel::Shows(NewFightType::群岛掠夺)) return;
	if (island.IsOwn()) Toast(Format(Word(IsYours), island.Name()));
	for (const auto &item : goods) DropModule::ShowHint(item->Type, item->ID, item->Num);
}

/// Nobody knows whether the service has heard of it. What it has not paid by then comes like the yield of a stay.
void TellWhoseItIs(int islandID, bool hasWon) {
	constexpr int IsQueued = 2965;
	auto told = [=](const Json &) {
		auto island = IslandsPlunder::Instance->Find(islandID);
		if (island && island->IsOwn()) return Tell(*island, {});
		if (IslandsPlunder::Instance->userIslandInfo.WaitsFor(islandID)) return Toast(IsQueued);
		if (hasWon) Toast(DoesNotCount);
	};
	IslandsPlunder::Instance->GetIslandInfo(islandID, 0, 1, 2, told, false);
}

/// A report that nobody has answered goes out again: it counts once.
void SendReport(const Json &report, int times, const Answered &answered) {
	ServicesDataMethod::OccupyIslandResult(report, [=](const Json &answer) {
		if (Refusals::IsJudged(answer)) return answered(answer);
		if (times > 1) return void(NetServices::GameHttpService::Instance->Run(SendAgain(report, times - 1, answered)));
		GiveUp(report, [island = report["islandID"].Int(), hasWon = report["result"].Int() == 1] {
			TellWhoseItIs(island, hasWon);
		});
		answered({});
	});
}

} // namespace

void IslandsPlunder::ReportChallengeResult(int result, int round, int hpPercent, ChallengeType challengeType,
                                           Shared<Json> kept) {
	constexpr int Sendings = 3, Won = 1;
	constexpr std::string_view NotInQueue = "17736";
	auto island = Instance->currentFightIsland;
	if (!island) return;
	Json report = Json::Object()
	                  .Set("islandID", island->id)
	                  .Set("result", result)
	                  .Set("battleFormation", Instance->battleFormation)
	                  .Set("challengeType", int(challengeType))
	                  .Set("round", round)
	                  .Set("hpPercent", hpPercent)
	                  .Set("date", int64_t(TimeFormat::GetNowSecondsTime()) - TimeSystem::ZoneAhead);
	FightOutcome outcome{.isForQueue = IsForQueue(challengeType),
	                     .isWon = result == Won,
	                     .holder = island->plunderUserID,
	                     .holderName = island->IsHeld() ? island->plunderNickname : ""};
	island->isAwaited = true;
	Instance->bountyIsland = island->id;
	Instance->bountyResult = result;
	Instance->unheardReport = report.Write();
	(*changed)();
	SendReport(report, Sendings, [=](const Json &answer) mutable {
		island->isAwaited = false;
		Instance->unheardReport.clear();
		if (CodeOf(answer) != NetServices::Codes::Done && CodeOf(answer) != NotInQueue) {
			if (!answer.IsNull()) { // else it is asked whose island it is
				Instance->bountyIsland = 0;
				if (outcome.isWon) Toast(DoesNotCount);
			}
			return (*changed)();
		}
		// Who lost may still have lasted long enough for the queue.
		if (outcome.isForQueue) outcome.isWon = CodeOf(answer) == NetServices::Codes::Done;
		outcome.harvest = answer["harvest"].Int();
		outcome.date = answer["date"];
		*kept = answer;
		Instance->GiveBounty();
		Records<PropInfo> goods = Instance->Conclude(*island, outcome);
		Instance->Take(*island, answer);
		if (outcome.isWon && !outcome.isForQueue) Tell(*island, goods);
	});
}

/// If the service had heard of it after all, it says no, and the rest comes like the yield of a stay.
static void ConcludeUnheard(const Json &report, const Json &answer) {
	ChallengeType type = ChallengeType(report["challengeType"].Int());
	if (CodeOf(answer) == NetServices::Codes::Done)
		IslandsPlunder::Instance->Conclude({.id = report["islandID"].Int()},
		                                   {.isForQueue = IsForQueue(type),
		                                    .isWon = IsForQueue(type) || report["result"] == 1,
		                                    .harvest = answer["harvest"].Int(),
		                                    .date = answer["date"],
		                                    .holder = Island::Nobody});
}

void IslandsPlunder::SendUnheard(std::function<void()> then, Callback unjudged) {
	constexpr double Longest = 40 * 60; // by then the service has counted every fight as lost
	std::string sent = unheardReport;
	const Json report = Json::Parse(sent).value_or(Json());
	bool isForTiles = report.Has("stageData");
	double fought = report["date"].Double() + TimeSystem::ZoneAhead;
	if (!report.Has("islandID") || (report.Has("date") && TimeFormat::Since(fought) > Longest)) {
		unheardReport.clear();
		return then();
	}
	auto answered = [=](const Json &answer) {
		if (!Refusals::IsJudged(answer)) {
			if (answer.IsNull() && !isForTiles) Toast(NetServices::HttpRequest::WhyUnknown(false));
			return unjudged(answer);
		}
		if (Instance->unheardReport == sent) { // else it was asked for twice
			Instance->unheardReport.clear();
			isForTiles ? ElimimateFightData::Instance->ConcludeUnheard(report["islandID"].Int(), answer)
			           : ConcludeUnheard(report, answer);
		}
		then();
	};
	if (!isForTiles) return ServicesDataMethod::OccupyIslandResult(report, answered);
	ReportThreeConsumerIslandChallengeResult(report["islandID"].Int(), report["totalTime"].Int(), report["stageData"],
	                                         answered);
}

} // namespace IslandsPlunder
