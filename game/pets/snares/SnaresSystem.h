#pragma once

#include "engine/base/Shared.h"
#include "game/modes/minigames/TurntableSpins.h"
#include "game/save/Records.h"
#include "game/units/Pet.h"

/// A snare that was set, and what it caught.
struct Snares {
	enum State { Set, Reaped, EscapeDecided, BossCalled };

	int ID = 0;           ///< row of pet_catch_def
	int SceneID = 0;      ///< where the hero stood when setting it
	double PlaceTime = 0; ///< real second
	bool petIsRun = false;
	bool IsCallBoss = false;
	int BossID = 0;
	int StateID = Set; ///< a State
	Records<Pet> PetList;
	int MiniGame = 0;    ///< in which its pet can be won back, from 1 on; 0 before it is drawn
	int WinningSpin = 0; ///< of that game, if it is a wheel
	Shared<TurntableSpins> Spins;
	int MiniGameTries = 0; ///< how often it was begun, if it is none

	SAVED(ID, SceneID, PlaceTime, petIsRun, IsCallBoss, BossID, StateID, PetList, MiniGame, WinningSpin, Spins,
	      MiniGameTries)
};

/// All snares, and what counts for each pet and snare.
struct SnaresSystem {
	RecordMap<Snares> PlaceSnaresDic;               ///< by the place of the snare
	Counts PetChasesTimesDic, PetExtraBossTimesDic; ///< by pet
	Counts SnaresExtraChallengeTimesDic;            ///< boss challenges bought, by snare
	std::vector<int> OpenSnareIDs;

	int NowClickTrapID = 0; ///< the snare whose result is shown

	SAVED(PlaceSnaresDic, PetChasesTimesDic, PetExtraBossTimesDic, SnaresExtraChallengeTimesDic, OpenSnareIDs)
};
