#pragma once

#include "game/home/invasion/InvasionDialog.h"

enum class TreatType {
	宠物,  ///< hurt pets
	防御塔 ///< damaged defence buildings
};

/// Offers to heal all hurt pets of the map, or to repair all its damaged buildings, for gold.
class TreatPanel : public InvasionDialog<TreatPanel> {
public:
	void Init(TreatType treatType);

private:
	int Price() const;
	void OnClickTrueBtn();

	bool isForPets = false;
};
