#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/items/OperationPlace.h"
#include "game/ui/LoadPanel.h"

#include <functional>

/// Whether a count is known, or a drop is only announced.
enum class PropInfoType { 掉落预览数量不明, 其他 };

/// Tells about one item, and offers what can be done with it.
class PropInfoPanel : public Panel {
public:
	static inline Global<Ref<PropInfoPanel>> Me;
	using PropDealDelegate = std::function<void(int count)>;

	void Init(int type, int ID, int Num, bool openInBag, PropDealDelegate SellCallBack, PropDealDelegate UseCallBack,
	          bool IsEquipped, PropInfoType IntoType, OperationPlace operationPlace) {}
	/// Looks again how many there are, after some were used.
	void ResetBagPropNum() {}

	/// Opens it for an item that is only looked at.
	static void Show(int type, int ID, int Num) {
		LoadPanel::AddPanel("PropInfoPanel");
		if (Me) Me->Init(type, ID, Num, false, {}, {}, false, PropInfoType::其他, OperationPlace::Normal);
	}
};
