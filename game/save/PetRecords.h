#pragma once

#include "engine/base/Global.h"
#include "game/items/DropPropWay.h"
#include "game/save/files/FileToken.h"

struct Pet;
struct SlotFile;

/// How a pet was lost.
enum class PetLoseWay {
	放生 = 1, ///< set free
	觉醒 = 2, ///< used up to awaken another one
	分解 = 3  ///< broken down
};

/// What became of one valuable pet.
struct PetRecordsData {
	std::string ID; ///< the pet's unit id
	int AwakeLv = 0;
	std::string LoseWay, DropWay; ///< how it was lost and won, in words; empty while it is held, or when nobody saw

	SAVED(ID, AwakeLv, LoseWay, DropWay)
};

/// The history of all pets of three stars and more that the player of this slot has had; the file PetRecords.txt.
class PetRecords {
public:
	static Global<PetRecords> Me;

	OrderedMap<std::string, PetRecordsData> PetRecordsDatas; ///< by unit id

	FileToken petRecordsFileToken;
	std::string petRecordsUserID;

	SAVED_FORM(Members, PetRecordsDatas)

	static SlotFile File();

	/// A pet was won; what is not valuable or known already is passed over.
	void AddPetData(const Pet &pet, DropPropWay way);
	void RecordsLostWay(const Pet &pet, PetLoseWay way);
	/// Brings the records up to date with the pet house.
	void SyncPetData();
};
