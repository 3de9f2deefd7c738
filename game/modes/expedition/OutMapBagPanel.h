#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

class BagShelf;

/// The bag of a running expedition, beside the hero with what he wears: things are used, thrown away, put on and taken
/// off here. A second page has his attributes.
class OutMapBagPanel : public Dialog<OutMapBagPanel> {
public:
	enum State { Everything, BeforeFight };
	/// Before a fight it shows only what helps in one. To be said right after opening it.
	void SetBagState(State state) { bagState = state; }

	/// The hero and what he wears, anew; and his health, vigour and food too.
	void InitEquip();
	void InitLeft();

	/// The place in the bag of what is thrown away or used next.
	void SetClickBagPropIndex(int index);
	void SellProp(int Num); ///< throws it away, which he is asked about when it might be missed
	void UseProp(int Num);

	std::shared_ptr<PropInfo> operationProp; ///< the item that was chosen

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void ShowPage(int page);
	void InitRight();
	void OnClickPropItem(const std::shared_ptr<PropInfo> &item);
	void OnClickEquipIcon(int place);
	void OnClickPet();
	void UnLoadEquip();
	void ThrowAway(const std::shared_ptr<PropInfo> &item, int count);

	State bagState = Everything;
	Ref<BagShelf> shelf;
	int ClickEquipIndex = -1; ///< the place whose piece the pop-up shows
};
