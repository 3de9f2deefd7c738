#pragma once

#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"

#include <memory>

struct Handyman;

/// Who helps the player, and what each is busy with. "The first" is the one who came first. Part of HandyManModule.
class HandymanRoster {
public:
	static Handyman CreatHandyMan(int ID);
	/// The first helper comes with the story.
	static void InitHamdyMan();

	/// Null for one who is not here.
	static std::shared_ptr<Handyman> GetHandymanByID(int ID);
	/// How many there are: workers with type 0, scientists with a greater one.
	static int GetHandymanNum(int Type);
	static bool AreAllWorkersHere();
	static bool IsWorker(int ID);
	static bool IsScientist(int ID);
	/// Neither on an errand nor on the Lost Land nor at research.
	static bool IsFree(const Handyman &handyman);

	/// Whether one of them waits for the player: to hand over what he found, or to be sent somewhere.
	static bool IsNeedRedPoint();
	static bool HandyManIsHaveFree();

	/// Who stays on a box of the Lost Land.
	static std::shared_ptr<Handyman> GetLostLandHandyman(int GridID);
	static bool IsPlaceLostLandHandyMan(int GridID) { return GetLostLandHandyman(GridID) != nullptr; }
	/// Whether he is good enough at what the box asks for; and lets him begin his stay there if he is.
	static bool IsGoodEnough(const Handyman &handyman, int GridID);
	static bool PlaceOnLostLand(Handyman &handyman, int GridID);
	/// Seconds until his stay is over; below 0 when it is.
	static double GetLostLandNeedTime(Handyman &handyman);
	/// His stay is over: he is free, and the box is open.
	static void LeaveLostLand(Handyman &handyman);

	/// Trains a scientist in one of the abilities 7 to 12, which takes a manual. Gives the text that refuses, or 0.
	static constexpr Cost Manual{PropType::Material, 10184, 1};
	static int Study(Handyman &handyman, int course);
	static int StudyTimesLeft(const Handyman &handyman);
	/// Brings what they have studied back to its limits.
	static void CheckHamdyMan();

	/// What those on errands add to a scene's herds, in ten-thousandths: 2 they return sooner, 3 they are larger.
	static float GetRaceUpdataPara(int sceneID, int type);
};
