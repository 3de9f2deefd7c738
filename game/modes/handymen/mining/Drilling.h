#pragma once

#include "game/items/Items.h"

#include <string>

/// The suit at work. It burns a unit of oil at each tick, by the wall clock, whether or not anybody watches; what went
/// by meanwhile is made up for in one pass. Drilling takes it deeper, through heat that wears out its hull. On a survey
/// it stays where it is and searches the layer. Part of ArmorMiningModule.
class Drilling {
public:
	static ItemKind OilItem();

	/// Fills tank and hull when the suit has never been in the pit, and fits both to what it wears now.
	static void ResetAttrib();
	/// Says what keeps the suit from drilling, other than an empty tank; nothing when it can begin.
	static std::string WhyNotDrill();
	/// Begins to drill, and fills an empty tank before. Gives the text that tells what came of it, if there is one.
	static std::string StartDrilling();
	/// Takes oil for an empty tank. Gives the text that tells so; nothing when there is oil.
	static std::string FillTank();
	/// Stays here until so many fillings are burnt. Gives the text that refuses, or nothing.
	static std::string StartSurvey(int fillings);
	/// For how many seconds it then stays, with what is in the tank already.
	static double SurveyTime(int fillings);
	/// A survey takes along as much oil as the player has paid for. When it ends early, whole cans above the tank's own
	/// filling go back into the bag.
	static void EmptyTank();
	/// Says what closes this layer; nothing when it is open.
	static std::string ClosedLayer();

	/// Does what is due by now.
	static void UpdateMiningState();
	/// Seconds that a tick takes.
	static float GetMiningFrequency(int mode);

	/// Breaks the suit, now or at that moment.
	static void Break(double when);
	/// Seconds until a broken suit is whole again; below 0 when it can be.
	static double GetArmorRepairTime();
	/// Makes it whole when its time has come.
	static void FinishRepair();

	/// Keeps the depth for the rank list.
	static void RecordDepth();
};
