/*
 * Holds the one GameInfoData and describes GameFile.txt for the code that works with slot files.
 * The header only declares most of the record types, so their definitions are included here, where
 * the constructor is compiled and the saved form is used.
 */
#include "game/save/GameInfoData.h"

#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/death/Inheritance.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionMapData.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/items/Backpack.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/festivals/Festival.h"
#include "game/modes/forever_equipment/DebrisCollectSystem.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/ranks/RankRecord.h"
#include "game/save/files/SlotFile.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/OrderRecords.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/offers/recharge/AccumulatedRechargeExchangeData.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/units/TalismanSystem.h"
#include "game/world/GameEventData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"

Global<GameInfoData> GameInfoData::Me;

// Defaulted here and not in the class, so that it is compiled with the record types complete;
// users of the header see mere declarations of them.
GameInfoData::GameInfoData() = default;

// The values are matched by position: the three numbers would still compile if they were swapped.
// Token and owner are handed over beside Members(), which does not list them.
SlotFile GameInfoData::File() {
	GameInfoData &me = *Me;
	return {"GameFile.txt",       "gameFileFileToken", "gameFileUserID", 1000019, 1000018, 1000017, me.Members(), &me,
	        me.gameFileFileToken, me.gameFileUserID};
}
