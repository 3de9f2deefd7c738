#pragma once

#include "engine/base/Json.h"
#include "game/save/Records.h"

#include <cstdint>
#include <string>
#include <vector>

struct PropInfo;
namespace CSV {
class museum_resource_machine;
}

namespace Museum {

/// The rules that the game service gives the museum. Those of raids are read with the raids.
class MuseumConfig {
public:
	bool isInit = false;
	bool isMaintain = false; ///< closed for a while
	int bindFileCD = 0;      ///< hours for which the museum stays with one game

	/// Fills it from "config"; false, and nothing changed, when that is incomplete.
	bool Init(const Json &config);
};

/// What the game service knows of a museum beside its layout.
class MuseumBaseInfo {
public:
	int weekIntegrate = 0, monthIntegrate = 0; ///< points
	int bindFileID = 0;                        ///< the save slot to which it belongs
	int64_t bindTime = 0;                      ///< when it was bound, in the service's milliseconds

	bool Init(const Json &info);
	/// Seconds until it can be bound to another game, and as text; empty for none.
	int64_t GetSurplusBindTime() const;
	std::string GetSurplusBindTimeString() const;
};

/// The machines of a museum, which gather goods while the player is away. The game service keeps them.
class MuseumResourceMachine {
public:
	struct ResourceMachine {
		int ID = 0, lv = 0;
		int64_t updateTime = 0;                    ///< of its last output, in milliseconds of the game's clock
		int outputTime = 0;                        ///< minutes that wait to be collected
		int maxOutputTime = 0, outputInterval = 0; ///< minutes, by its row

		/// What it holds, in the order of its row; also what has not come to a whole piece yet.
		Records<PropInfo> Goods() const;
		bool IsFull() const { return outputTime >= maxOutputTime; }
		const CSV::museum_resource_machine *Row() const; ///< of its level
		int64_t GetSurplusTime() const;                  ///< milliseconds until it adds the next minutes
		std::string GetSurplusTimeString() const;
	};
	std::vector<ResourceMachine> resourceMachineList;
	int64_t time = 0; ///< second of the game's clock at which all were read

	/// Reads all machines, or one.
	void Init(const Json &machines);
	void InitResourceMachine(const Json &machine);
	const ResourceMachine *GetResourceMachine(int ID) const;
	bool NeedUpdate() const;
};

/// Whole seconds for which something lasts that the service began at that millisecond, on the game's clock.
int64_t SecondsLeft(int64_t startMilliseconds, int64_t seconds);

}
