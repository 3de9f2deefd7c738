#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/world/entry/EntryNotices.h"

/// The main screen.
class MainPanel : public Panel, public EntryNotices {
public:
	static inline Global<Ref<MainPanel>> Me;
	/// Looks again where a red dot tells of something to do.
	void SetRedHint() {}
	/// Shows its texts in the language that was chosen just now.
	void ReSetText() {}
	/// Show the hero's values as a part of the highest; below 0 that is looked up.
	void UpdateAttrib_Hp(float maxValue) {}
	void UpdateAttrib_Vigor(float maxValue) {}
	void UpdateAttrib_Food(float maxValue) {}
	/// The same for pets that can be awakened.
	void CheckPetAwakenRedPointHint() {}
	/// A new world day; and the buffs on the hero's life.
	void InitTime() {}
	void InitBuffHint() {}
	bool isShowRecommend = true; ///< offers may open by themselves
	/// Shows the pets that were moved to the warehouse.
	void ShowWarehouseHint() {}
};
