#pragma once

#include "game/modes/exploration/camp/HunterShop.h"
#include "game/ui/dialogs/Dialog.h"

namespace NewMap_2 {

/// What a hunter has to exchange: his goods, all about the chosen one, and what it takes.
class OutMapHunterShopPanel : public Dialog<OutMapHunterShopPanel> {
public:
	void Init(int mapID, int widgetID);
	/// Of the button that offers packs.
	Vec3 GetGiftPosition() const { return At("GiftBtn")->WorldPos(); }

	void Created() override;

private:
	HunterShop Shop() const { return {mapID, widgetID, operationPlace}; }
	void Enter(OperationPlace place);
	void InitLeft();
	void Choose(const HunterShop::Offer *offer);
	void InitMaterial();
	void OnClickEx();
	Task ShowGiftShop();

	int mapID = 0, widgetID = 0;
	OperationPlace operationPlace = OperationPlace::NewMap;
	const HunterShop::Offer *chosen = nullptr;
};

} // namespace NewMap_2
