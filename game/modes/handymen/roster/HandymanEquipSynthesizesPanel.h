#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>
#include <vector>

struct Handyman;

/// Combines what a helper wears into the next of its line. A material that is gear itself can be combined on the way.
class HandymanEquipSynthesizesPanel : public Dialog<HandymanEquipSynthesizesPanel> {
public:
	/// For the piece that he wears in that slot.
	void Init(std::shared_ptr<Handyman> handyman, int EquipID, int index);

	void Created() override;

private:
	int Target() const { return targets.back(); }
	bool IsForSlot() const { return targets.size() == 1; }
	/// The piece out of which the target is made; 0 where that is a first level.
	int Base() const;
	/// With the worn piece, which counts as there.
	int Owned(const Cost &cost) const;
	Costs Materials() const;
	/// What is taken besides, for gear that is missing and made along with it. Empty while that cannot be.
	Costs MadeOf() const;
	void Show();
	void OnClickMaterial(size_t index);
	void OnClickTrueBtn();
	void OnClickRet();

	std::shared_ptr<Handyman> ThisHandyman;
	int EquipIndex = 0;
	std::vector<int> targets; ///< the worn piece's next level, and what is combined on the way to it
};
