/*
 * Keeps the count of tool uses and takes in the helps that a player gets for an advert, diamonds
 * or sharing. A tool is credited here at once, whereas another life and a new deal are only
 * reported, and the game panel carries them out.
 */
#include "game/modes/minigames/ThreeConsumerData.h"

#include "engine/base/Texts.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/Aids.h"

// Add must leave an existing count alone, because this runs before every reading of it.
void ThreeConsumerData::InitFunctionBtnNum(int functionID) { ThreeConsumerPropNumDic.Add(AsText(functionID), 3); }

int ThreeConsumerData::GetFunctionPropNum(int functionID) {
	// This guarantees an entry, so the result of Find can be dereferenced.
	InitFunctionBtnNum(functionID);
	return *ThreeConsumerPropNumDic.Find(AsText(functionID));
}

void ThreeConsumerData::AddFunctionPropNum(int functionID, int num) {
	if (int *left = ThreeConsumerPropNumDic.Find(AsText(functionID))) *left += num;
}

void ThreeConsumerData::DeleteFunctionPropNum(int functionID, int num) { AddFunctionPropNum(functionID, -num); }

// Helps: a tool, another life, a new beginning. The game's screen does the rest when it hears of them.

static void ReportHelp(const std::string &what, Aids::Way way, const std::string &tool = {}) {
	std::string paid = way == Aids::Way::Diamonds ? "钻石购买" : "分享购买";
	// A tool for an advert gives 方块战记_道具广告_2, and for diamonds 方块战记_钻石购买道具_2. Any third way is
	// reported as sharing.
	TalkingDataMoudle::GameEventMonitorNullPara("方块战记_" + (way == Aids::Way::Advert ? what + "广告" : paid + what) +
	                                            tool);
}

static void GiveTool(int value, Aids::Way way) {
	constexpr int MoreRoom = 5; ///< the one that is not counted
	// Which tool it is comes from the player's current advert record, not from the arguments.
	int tool = PlayerData::Me->ThisAdvertisementInfo->AttribID;
	if (tool != MoreRoom) GameInfoData::Me->threeConsumerData->AddFunctionPropNum(tool, value);
	ReportHelp("道具", way, "_" + AsText(tool));
}

static const Aids::Of helps[] = {
    {AdvertisementType::三消道具, {.give = GiveTool}},
    {AdvertisementType::三消复活, {.give = [](int, Aids::Way way) { ReportHelp("复活", way); }}},
    {AdvertisementType::三消重置, {.give = [](int, Aids::Way way) { ReportHelp("重置", way); }}},
};
