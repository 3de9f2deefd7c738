#pragma once

#include <memory>
#include <string>
#include <vector>

struct Snares;
namespace CSV {
class pet_catch_def;
}

/// A place for a snare in a scene.
struct SnareSlot {
	enum Kind : int { OpenedBySnare = 2, PaidFor = 6 };

	int trapID = 0; ///< the same in no other scene
	/// A condition of PetUnlocking; for PaidFor the type, id and count of the item that opens it.
	int unlockType = 0, para1 = 0, para2 = 0, para3 = 0;
	std::string unlockDesc;

	bool IsOpen() const;
	/// The snare that opens it was made, and the player has not tapped it since.
	bool IsNew() const;
	bool CanBePaidFor() const;
};

/// Where snares stand, setting them, and how long they take.
class SnareSlots {
public:
	static std::vector<SnareSlot> Of(int sceneID);
	/// The snare in a slot; null when it is empty.
	static std::shared_ptr<Snares> Find(int trapID);
	/// Seconds until it can be emptied.
	static double TimeLeft(Snares &snares);
	static bool IsReady(Snares &snares) { return TimeLeft(snares) <= 0; }
	static int CountSet(); ///< in all scenes
	static std::string PlacesSet(); ///< the names of the scenes where snares stand

	/// The snares that work where the hero stands.
	static std::vector<const CSV::pet_catch_def *> Offered();
	/// Whether such a snare could catch anybody there by now.
	static bool MayCatch(int snareID);
	static bool RarestIsLocked();
	/// Takes a snare from the backpack into an empty slot. False, and nothing changed, when that cannot be.
	static bool Set(int trapID, int snareID);
	/// A slot has been paid for.
	static void NoteOpened(int trapID);
	static void NoteSeen(const SnareSlot &slot);
	/// Offers to shorten the wait for an advert or diamonds.
	static void OfferSpeedUp(int trapID);
};
