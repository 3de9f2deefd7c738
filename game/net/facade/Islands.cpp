// The facade's requests about the islands.

#include "engine/base/Texts.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Purposes.h"

using namespace NetServices;

/// After a lost answer the next one with that purpose is the same to the service, and is told the same.
static void SendAgain(const Request &row, Request::Arguments arguments, Callback callback, std::string purpose) {
	// The row is taken by const reference but copied into the request, so what is set on one
	// request does not reach the shared row.
	HttpRequest{.row = row,
	            .arguments = std::move(arguments),
	            .callback = std::move(callback),
	            .purpose = std::move(purpose),
	            .isSentAgain = true}
	    .Start();
}

void ServicesDataMethod::GetIslandsPlunderAllInfo(int changeChannel, int channelID, Callback callback) {
	SendAgain(Rows::GetIslandsPlunderAllInfo, {changeChannel, channelID}, std::move(callback), Purposes::IslandIncome);
}

void ServicesDataMethod::GetIslandInfo(int islandID, int type, int getIncome, int getBattleFormation, Callback callback,
                                       bool isLoading) {
	HttpRequest call{Rows::GetIslandInfo, {islandID, type, getIncome, getBattleFormation}, std::move(callback)};
	// Only a call that collects income carries the purpose and is repeated; with getIncome 0 it
	// merely reads the island. The purpose is the one that GetIslandsPlunderAllInfo and
	// CancelIslandOccupy use.
	if (getIncome) call.purpose = Purposes::IslandIncome, call.isSentAgain = true;
	// The cover is changed on this request's own row, so other calls for the same row keep theirs.
	if (!isLoading) call.row.cover = Request::Unseen;
	std::move(call).Start();
}

void ServicesDataMethod::CancelIslandOccupy(int islandID, Callback callback) {
	SendAgain(Rows::CancelIslandOccupy, {islandID}, std::move(callback), Purposes::IslandIncome);
}

void ServicesDataMethod::OccupyIsland(int islandID, int challengeType, const Json &petList, Callback callback) {
	// Island 3 with challengeType 1 gives "island 3 1", so another kind of challenge on the same
	// island is a different purpose.
	std::string purpose = Format("island {0} {1}", islandID, challengeType);
	HttpRequest{Rows::OccupyIsland, {islandID, challengeType, petList}, std::move(callback), {}, purpose}.Start();
}

void ServicesDataMethod::OccupyIslandResult(const Json &report, Callback callback) {
	// The purpose is built from the report's own island and date, so the report must contain both.
	std::string purpose = Purposes::IslandFight(report["islandID"].Int(), report["date"].Int64());
	SendAgain(Rows::OccupyIslandResult, {report}, std::move(callback), purpose);
}

void ServicesDataMethod::ReportThreeConsumerIslandChallengeResult(int islandID, int totalTime, const Json &stageData,
                                                                  Callback callback) {
	SendAgain(Rows::ReportThreeConsumerIslandChallengeResult, {islandID, totalTime, stageData}, std::move(callback),
	          Purposes::IslandTiles(islandID, totalTime));
}

void ServicesDataMethod::IslandBuyTimes(int timesType, Callback callback) {
	constexpr int OneTry = 1; // the other is a place, which stays
	HttpRequest call{Rows::IslandBuyTimes, {timesType}, std::move(callback)};
	// Tries and places differ in this number and so never share a purpose.
	call.purpose = Format("island tries {0}", timesType);
	// Only tries get the ForToday check; a place keeps the default.
	if (timesType == OneTry) call.isMoot = Purposes::ForToday();
	std::move(call).Start();
}

void ServicesDataMethod::ExchangeNauticalCoin(int count, const std::string &scrambled, Callback callback) {
	HttpRequest call{Rows::ExchangeNauticalCoin, {count, scrambled}, std::move(callback)};
	// The purpose names the count alone, for example "nautical coins 5", and leaves out the
	// scrambled text.
	call.purpose = Format("nautical coins {0}", count);
	// The same scrambled text goes out as an argument and is set as the token text, so the two
	// must stay equal.
	call.tokenText = scrambled;
	std::move(call).Start();
}
