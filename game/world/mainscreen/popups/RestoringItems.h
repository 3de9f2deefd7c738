#pragma once

#include "engine/ui/Panel.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"

/// Food and medicine that restore one of the hero's values, listed where that value is explained: what he has first.
/// Beside them an advert that helps, and a gift that the shop has for it.
class RestoringItems : public Panel {
public:
	void Created() override;
	/// 1 health, 2 vigour, 3 food.
	void Init(int kind, OperationPlace operationPlace);

private:
	int Owned(int type, int id) const;
	bool HasOtherFood() const;
	std::shared_ptr<PropInfo> FindItem(int type, int id) const;
	void AddCell(int type, int id, int count);
	void Open(int type, int id, int count);
	void Use(int type, int id, int count);

	void InitAdvert();
	void InitGift();
	void OnClickViewAd();
	void OnClickGift();

	int page = 0;
	OperationPlace place = OperationPlace::Normal;
};
