#pragma once

#include "game/save/InSlot.h"

#include <array>
#include <string>
#include <vector>

namespace CSV {
class island_triple_pet_def;
}

namespace IslandsPlunder {

/// The companions of the tile challenge, which are none of the pet house: who has been called, who plays, and who
/// applies today. All are rows of island_triple_pet_def.
class IslandEliminateData : public InSlot<IslandEliminateData> {
public:
	static constexpr int MaxPetCount = 5; ///< that play
	static constexpr int Applicants = 3;
	static constexpr int Price = 1000; ///< in gold, for a companion as for other cards

	bool IsDraw = false;   ///< somebody was called today
	int CallUpdateDay = 0; ///< on which the cards were dealt
	std::vector<int> PetHouse{1, 2, 3, 4, 5};
	std::array<int, MaxPetCount> Lineup{}; ///< 0 for a free place
	std::vector<int> CallList, ClickCallListIndexs;
	std::vector<int> UnLockCallCards; ///< the cards that were turned, until the game ends

	SAVED(IsDraw, CallUpdateDay, PetHouse, Lineup, CallList, ClickCallListIndexs)
	void Loaded();

	// Today's cards

	int GetCallPetCount() const { return int(CallList.size()); }
	/// 0 beyond the last card.
	int GetCallPetIDByIndex(int index) const;
	bool CardIsUnLock(int index) const;
	void AddUnLockCallCards(int index);
	/// On a new day others apply.
	void ResetCallPetByTime();
	void ResetCallList();
	/// Hours and minutes until then: "09:30".
	static std::string ResetCallTime();
	/// Other cards say something new once the player knows one of these. With a single card there is nobody else.
	bool HasOtherCards() const { return GetCallPetCount() > 1 && (IsDraw || !UnLockCallCards.empty()); }
	/// Somebody is left who can apply, today or on another day.
	bool IsAnybodyLeft() const;
	/// Both take the price; false, and nothing has changed, when the player cannot pay it or would get nothing.
	bool CallPet(int index);
	bool BuyOtherCards();

	bool PetIsInHouse(int PetID) const;
	void AddPetToHouse(int PetID);

	// Who plays

	int GetLineUpPetByIndex(int index) const { return Lineup.at(size_t(index)); }
	/// The row of that one; null for a free place.
	const CSV::island_triple_pet_def *LineUpPet(int index) const;
	/// Takes the first free place; false when there is none.
	bool AddLineup(int petID);
	void DeleteLineUpByIndex(int index) { Lineup.at(size_t(index)) = 0; }
	bool PetIsLineUp(int petID) const;
	bool LineUpIsEnough() const { return !PetIsLineUp(0); }
};

} // namespace IslandsPlunder
