#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"

/// What is looked after each time a game is entered: faults of older versions are put right, days are counted, and new
/// rows of the tables find their way into the save. Part of EnterGameModule.
class SaveCorrections {
public:
	/// Balances that the game service keeps, from the last login, by their numbers there; null once they were read.
	static Global<Json> currency;
	static void ReadCurrency();

	static void CheckWeatherAndSeason();
	/// Who was on an exploration map too long finds himself on the world map.
	static void UpdateNewMapData();
	/// Older versions left gold in the bags of expeditions.
	static void BringGoldHome();
	static void InitAduio();

	/// Begin the achievements, side tasks and tasks of the daily and weekly books that the save has not got yet.
	static void InitTaskDic();
	static void InitSideTask();
	static void UpdateDayTask();
	static void UpdateWeekTask();

	static void GetStartReward(); ///< for a start from the store's game centre
	static void ResetRoleList();  ///< the roles that the account has bought
	static void InitHamdyMan();   ///< the first handyman comes with the story
	static void UpdateWheelBattle();
	static void RecordLoginGame(); ///< counts days on which a game was entered

	/// Who has sold the crate that the story is about to open gets another one.
	static void ReplaceSoldCrate();
	/// Buildings go back from the home's defence of older saves into the backpack.
	static void RecylingAllHomeUnit();
	/// More guards than the roomiest map of the invasion has places for go off duty, before any map is opened.
	static void SendSurplusGuardsHome();
	/// Equipment cannot last longer than new.
	static void SetEquipAbrasion();
	/// Joins items that lie in several stacks.
	static void MergeProp();
	/// Growing bells that were once sold as something else become what companions grow with.
	static void MendGrowingBells();
	/// Takes pets out of line-ups that do not exist any more.
	static void CheckPetProjectionType();
	/// Lets the places of chapter 2 begin anew, once.
	static void ChapterIIReset();
	/// The shape in the fog lets the hero live, also when the game was saved between its last blow and the defeat.
	static void SpareFromFogShape();
};
