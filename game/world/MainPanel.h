#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <string_view>

class CornerGroups;
class OfferButtons;
class RedPoints;
class StatusBars;
class WorldState;

/// The main screen. It lies over every map of a running game, from entering it until it is left: the hero's bars, the
/// world's clock, season and weather, and the ways to everything else in the four corners. Each of these is a component
/// of its own in game/world/mainscreen; here is what the rest of the game asks of the screen.
class MainPanel : public Panel {
public:
	static inline Global<Ref<MainPanel>> Me;
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	/// Shows its texts in the language that was chosen just now.
	void ReSetText();
	/// Shows everything anew, after the hero has gone to the other world.
	void ResetData();
	/// While a map asks for the whole screen, the corners are hidden.
	void Hide() { ShowCorners(false); }
	void Show() { ShowCorners(true); }
	bool IsHide = false;

	/// Show the hero's values as a part of the highest; below 0 that is looked up.
	void UpdateAttrib_Hp(float maxValue);
	void UpdateAttrib_Vigor(float maxValue);
	void UpdateAttrib_Food(float maxValue);
	/// A new world day; and the buffs on the hero's life.
	void InitTime();
	void InitBuffHint();

	/// A function has been unlocked: its button appears, and the others make room.
	void OpenFuncton();
	void SetBtnPosition(int function);
	/// The hero wears another frame around his head.
	void SetHeroHeadFrame();

	/// Looks again where a red dot tells of something to do.
	void SetRedHint();
	/// The same for pets that can be awakened.
	void CheckPetAwakenRedPointHint();

	/// Tells which pets were moved to the warehouse.
	void ShowWarehouseHint() {}

	bool isShowRecommend = true; ///< offers may open by themselves

private:
	void ShowCorners(bool on);
	Task Refresh();

	Ref<StatusBars> bars;
	Ref<WorldState> world;
	Ref<CornerGroups> corners;
	Ref<RedPoints> points;
	Ref<OfferButtons> offers;
	TaskRef refresh;
};
