#pragma once

/// Sets right what older versions, older tables or an end at the wrong moment have left in a save. Each looks by itself
/// whether the save needs it, and finds nothing the second time. The list in EnterGameModule.cpp says which saves those
/// are. Part of EnterGameModule.
class SaveCorrections {
public:
	static void CheckWeatherAndSeason();
	/// The tutorial has grown steps since the first versions.
	static void MoveGuide();
	/// Lets the places of chapter 2 begin anew, once.
	static void ChapterIIReset();
	/// The shape in the fog lets the hero live.
	static void SpareFromFogShape();
	/// Gives the crate that the story is about to open once more.
	static void ReplaceSoldCrate();

	/// Those for whom no map of the invasion has a place go off duty.
	static void SendSurplusGuardsHome();
	/// Takes pets out of line-ups that do not exist any more.
	static void CheckPetProjectionType();
	/// Puts buildings of the home's defence back into the backpack.
	static void RecylingAllHomeUnit();

	/// Takes gold out of the bags of expeditions.
	static void BringGoldHome();
	/// Equipment cannot last longer than new.
	static void SetEquipAbrasion();
	/// Makes growing bells what companions grow with.
	static void MendGrowingBells();
	/// Joins items that lie in several stacks.
	static void MergeProp();
};
