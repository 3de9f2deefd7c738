#pragma once

#include "game/home/invasion/InvasionDialog.h"

struct DefenseBuild;
struct Pet;

/// Asks before a building or a pet is taken off the map, and offers to take all unhurt ones of its kind.
class RecyclingPanel : public InvasionDialog<RecyclingPanel> {
public:
	/// For one of the two.
	void Init(std::shared_ptr<DefenseBuild> build, std::shared_ptr<Pet> pet);
	static void Recycle(const std::shared_ptr<DefenseBuild> &build, const std::shared_ptr<Pet> &pet, bool IsOneKey);
};
