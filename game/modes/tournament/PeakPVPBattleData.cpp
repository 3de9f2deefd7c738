/*
 * Holds what the service tells of the player's battle and turns it into a fight on the screen. The
 * Init methods fill the users, rounds and results from separate messages. Fight then works the
 * battle out from both line-ups, while Replay plays the record in battleSyncData, and Report packs
 * an outcome for sending. All three need both sides in battleUserList and give up without them.
 */
#include "game/modes/tournament/PeakPVPBattleData.h"

#include "engine/base/Texts.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/arena/PVPModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/net/requests/Payload.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"

namespace PeakPVP {

namespace {

constexpr auto Kind = PetProjectionType::巅峰对决;

int Number(const Json &from, int otherwise = 0) { return ToInt(from.AsText(), otherwise); }

/// With the player's saved line-up, nobody hurt.
std::shared_ptr<NewFightData> OwnSide() {
	auto fight = std::make_shared<NewFightData>(PVPModule::GetFightData(Kind));
	NewFightSkillModule::SetFightData(fight);
	return fight;
}

} // namespace

int PeakPVPBattleData::BattleUser::Power() const { return Number(battleArrayData["combat"]); }

// Content that is not an object leaves the previous battle as it was.
void PeakPVPBattleData::Init_IntoBattle(const Json &content) {
	if (!content.IsObject()) return;
	battle = content["battle"].Bool();
	Init_BattleUserList(content);
	currentRound = Number(content["round"]);
	totalRound = Number(content["needRound"]);
}

void PeakPVPBattleData::Init_BattleUserList(const Json &json) {
	// The list is replaced, not extended. Pointers from Own and Opponent lead into it and must not
	// be kept across this call.
	battleUserList.clear();
	for (const Json &user : json["battleUserList"].Elements())
		battleUserList.push_back(
		    {.userID = Number(user["userID"]),
		     .nickname = user["nickname"].AsText(),
		     .head = Number(user["head"], 10),
		     .headRing = Number(user["headRing"]),
		     .skinID = Number(user["skinID"]),
		     .score = Number(user["score"]),
		     .battleArrayData = user["battleArrayData"].IsObject() ? user["battleArrayData"] : Json()});
}

void PeakPVPBattleData::Init_BattleResult(const Json &content) {
	score_BattleResult = Number(content["score"]);
	// Members that are missing read as 0, also the round result, whose NoResult is only the value
	// from before the first message. The round of the cup in which the battle was fought is not
	// set here.
	scoreModify_BattleResult = Number(content["scoreModify"]);
	battleResult_BattleResult = Number(content["battleResult"]);
	roundResult_BattleResult = Number(content["roundResult"]);
}

void PeakPVPBattleData::Init_SyncBattleData(const Json &content) {
	// Without "battleData" the earlier record stays, while the users are read anew either way.
	if (content.Has("battleData")) battleSyncData = NetServices::Payload::Unquoted(content["battleData"])["fightData"];
	Init_BattleUserList(content);
}

// Whoever is not the player counts as the opponent, and the last match wins. For player 7 and a
// list of 7 and 9, Side(true) is 7 and Side(false) is 9.
const PeakPVPBattleData::BattleUser *PeakPVPBattleData::Side(bool own) const {
	const BattleUser *side = nullptr;
	for (const BattleUser &user : battleUserList)
		if ((user.userID == ToInt(FileSaveData::UserID())) == own) side = &user;
	return side;
}

Json PeakPVPBattleData::GetBattleFormation() { return PVPModule::GetBattleFormation(Kind); }

bool PeakPVPBattleData::Fight() const {
	if (!Own() || !Opponent()) return false;
	// The player's team comes from his own save; his entry in the list only has to exist. The
	// opponent's team comes from the line-up that the service has sent.
	auto fight = OwnSide();
	NewFightTypeModule::InitHeroUnit_2(*fight, true, NewFightType::巅峰对决);
	PVPModule::AnalysisSquareData_2(*fight, Opponent()->battleArrayData);
	NewFightUnitCode::InitMatrices(*fight);
	DailyBuff::DailyBuffModule::InitUnitDailyBuff(*fight);
	auto screen = Open<NewFightPanel>();
	if (screen) screen->Init(0, fight, NewFightType::巅峰对决);
	return bool(screen);
}

bool PeakPVPBattleData::Replay() const {
	if (!Own() || !Opponent() || battleSyncData.IsNull()) return false;
	auto fight = OwnSide();
	// In the sent record the player's team is the enemy, so the squares taken over from his own
	// side are emptied first, and the _3 calls stand in for the _2 calls of Fight. Daily buffs are
	// not set up here.
	fight->HeroSquareDic.Clear();
	NewFightTypeModule::InitHeroUnit_3(*fight, true, NewFightType::巅峰对决);
	PVPModule::AnalysisSquareData_3(*fight, Opponent()->battleArrayData);
	NewFightUnitCode::InitMatrices(*fight);
	auto screen = Open<NewFightPanel>();
	if (screen) screen->FightStartByJsonData(fight, battleSyncData);
	return bool(screen);
}

Json PeakPVPBattleData::Report(bool isWon, int rounds, int ownHP, int opponentHP, Json fightData) const {
	const BattleUser *own = Own(), *opponent = Opponent();
	// If player 7 beats 9 with 2500 hit points left, winUserID is 7 and surplusHP holds 2500 under
	// "7" and 0 under "9". The outer "round" counts the rounds of the fight, the one in
	// "battleInfo" is that of the battle.
	if (!own || !opponent) return {};
	Json left = Json::Object().Set(AsText(own->userID), ownHP).Set(AsText(opponent->userID), opponentHP);
	Json result = Json::Object()
	                  .Set("winUserID", isWon ? own->userID : opponent->userID)
	                  .Set("round", rounds)
	                  .Set("surplusHP", left)
	                  .Set("battleInfo", Json::Object().Set("round", currentRound).Set("needRound", totalRound));
	return Json::Object().Set("battleResult", result).Set("fightData", std::move(fightData));
}

} // namespace PeakPVP
