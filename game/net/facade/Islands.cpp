// The facade's requests about the islands. A lost answer may have brought something, so the next equal request is the
// same one to the service, and is told the same.

#include "engine/base/Texts.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Purposes.h"

using namespace NetServices;

/// All requests that pay for islands have one purpose, because the next of them that arrives brings what is owed.
static constexpr const char *Income = "island income";

void ServicesDataMethod::GetIslandsPlunderAllInfo(int changeChannel, int channelID, Callback callback) {
	HttpRequest{Rows::GetIslandsPlunderAllInfo, {changeChannel, channelID}, std::move(callback), {}, Income}.Start();
}

void ServicesDataMethod::GetIslandInfo(int islandID, int type, int getIncome, int getBattleFormation, Callback callback,
                                       bool isLoading) {
	HttpRequest call{Rows::GetIslandInfo, {islandID, type, getIncome, getBattleFormation}, std::move(callback)};
	if (getIncome) call.purpose = Income;
	if (!isLoading) call.row.cover = Request::Unseen;
	std::move(call).Start();
}

void ServicesDataMethod::CancelIslandOccupy(int islandID, Callback callback) {
	HttpRequest{Rows::CancelIslandOccupy, {islandID}, std::move(callback), {}, Income}.Start();
}

void ServicesDataMethod::OccupyIsland(int islandID, int challengeType, const Json &petList, Callback callback) {
	std::string purpose = Format("island {0} {1}", islandID, challengeType);
	HttpRequest{Rows::OccupyIsland, {islandID, challengeType, petList}, std::move(callback), {}, purpose}.Start();
}

void ServicesDataMethod::OccupyIslandResult(const Json &report, Callback callback) {
	std::string purpose = Purposes::IslandFight(report["islandID"].Int(), report["date"].Int64());
	HttpRequest{Rows::OccupyIslandResult, {report}, std::move(callback), {}, purpose}.Start();
}

void ServicesDataMethod::ReportThreeConsumerIslandChallengeResult(int islandID, int totalTime, const Json &stageData,
                                                                  Callback callback) {
	std::string purpose = Purposes::IslandTiles(islandID, totalTime);
	HttpRequest{Rows::ReportThreeConsumerIslandChallengeResult,
	            {islandID, totalTime, stageData},
	            std::move(callback),
	            {},
	            purpose}
	    .Start();
}

void ServicesDataMethod::IslandBuyTimes(int timesType, Callback callback) {
	HttpRequest{Rows::IslandBuyTimes, {timesType}, std::move(callback), {}, Format("island tries {0}", timesType)}
	    .Start();
}

void ServicesDataMethod::ExchangeNauticalCoin(int count, const std::string &scrambled, Callback callback) {
	HttpRequest call{Rows::ExchangeNauticalCoin, {count, scrambled}, std::move(callback)};
	call.purpose = Format("nautical coins {0}", count);
	call.tokenText = scrambled;
	std::move(call).Start();
}
