#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/modes/museum/collection/PlaceObject.h"

struct PropInfo;
namespace CSV {
class museum_showroom_build;
}

namespace Museum {

/// The two showrooms of a museum: rows of showcases, each with room for one exhibit, or for one companion. The first
/// two of each kind are there from the start; the others are built one at a time, also while the game is closed.
class MuseumShowroom {
public:
	enum ShowRoomType : int { Artifact = 1, Pet = 2 };
	static constexpr ShowRoomType showRoomTypeList[] = {Artifact, Pet};
	/// Showcases that are there from the start, and all that there can be.
	static constexpr int DefaultShowcases = 2;
	static constexpr int ShowcaseCount(ShowRoomType type) { return type == Artifact ? 18 : 12; }
	static constexpr PlaceType ExhibitsOf(ShowRoomType type) {
		return type == Artifact ? PlaceType::Element : PlaceType::ElementPet;
	}
	static constexpr int UnlockShowcaseScore = 20;   ///< for each one that was built
	static constexpr float ShowcaseScorePara = 1.5f; ///< factor on the exhibits' scores

	OrderedMap<int, OrderedMap<int, int>> showcaseDic;   ///< by kind and number, the id of what is shown
	OrderedMap<int, std::vector<int>> unlockShowcaseDic; ///< by kind, the showcases that are there
	int64_t startBuildTime = 0;                          ///< second of the game's clock
	int buildType = -1, buildIndex = -1;                 ///< of the showcase that is being built

	SAVED(showcaseDic, unlockShowcaseDic, startBuildTime, buildType, buildIndex)

	MuseumShowroom() { Loaded(); }
	void Loaded();

	bool IsUnlock(ShowRoomType type, int index) const;
	/// What stands in a showcase; 0 for nothing.
	int ExhibitIn(ShowRoomType type, int index) const;
	/// The same as an item, for screens that show one.
	std::optional<MuseumProp> GetShowcaseMuseumProp(ShowRoomType type, int index) const;

	bool IsBuilding() const { return buildType > 0; }
	int64_t GetSurplusTime(); ///< seconds until it is built
	std::string GetSurplusTimeString();

	int UnlockedCount() const;
	int GetLv() const; ///< 1 to 3, by the showcases that are there
	/// What the exhibits and the showcases are worth, before the bonuses on the whole museum.
	int GetBaseScore() const;
};

/// What the player does in his own showrooms.
class MuseumShowrooms {
public:
	using ShowRoomType = MuseumShowroom::ShowRoomType;

	/// Puts one of the player's own into a showcase; what stood there goes back to him. False when he has none of it,
	/// or the showcase is not there.
	static bool AddExhibits(ShowRoomType type, int index, int ID);
	/// Gives him back what stands there.
	static void RemoveExhibits(ShowRoomType type, int index);

	/// Gives him back what stands in showcases that are not there, as a damaged save may say.
	static void TidyShowrooms();

	/// What building that showcase costs and takes; null when it cannot be built.
	static const CSV::museum_showroom_build *BuildRow(ShowRoomType type, int index);
	/// Begins to build it; it has been paid for.
	static void BeginBuild(ShowRoomType type, int index);
	/// Opens the showcase whose time is over, and tells that by `showcaseBuilt`. False while none is ready.
	static bool IsBuildingFinish();
	static Global<Signal<>> showcaseBuilt;
};

}
