#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/ui/GuideTarget.h"

#include <string_view>

class CornerGroups;
class GuideButtons;
class HeroPortrait;
class IconStrip;
class InvasionState;
class LowerRow;
class NewRecommendIcons;
class OfferButtons;
class PopOutLists;
class RecommendButtons;
class RedPoints;
class StatusBars;
class SunshineHint;
class UpperRow;
class WorldState;

/// The main screen. It lies over every map of a running game, from entering it until it is left: the hero's bars, the
/// world's clock, season and weather, and the ways to everything else in the four corners. Each of these is a component
/// of its own in game/world/mainscreen; here is what the rest of the game asks of the screen.
class MainPanel : public Panel, public GuideTarget {
public:
	static Global<Ref<MainPanel>> Me;
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	bool IsCanClickBtn = true;   ///< the buttons of the hero and his features work
	bool isShowRecommend = true; ///< offers may open by themselves
	FIELDS(IsCanClickBtn, isShowRecommend)

	/// Shows everything anew, after the hero has gone to the other world.
	void ResetData();
	/// While a map asks for the whole screen, the corners are hidden.
	void Hide() { ShowCorners(false); }
	void Show() { ShowCorners(true); }
	bool IsHide = false;
	/// Draws the strip at the left edge out to one of its stops; 0 folds it.
	void InitTakeInState(int State);

	/// One of the hero's values has changed. The highest is looked up if it is below 0.
	void UpdateAttrib_Hp(float maxValue);
	void UpdateAttrib_Vigor(float maxValue);
	void UpdateAttrib_Food(float maxValue);
	/// A new world day; and the buffs on the hero's life.
	void InitTime();
	void InitBuffHint();

	/// A function has been unlocked: its button appears, and the others make room.
	void OpenFuncton();
	void SetBtnPosition(int function);
	/// Something was exchanged for totems, perhaps the last that there was.
	void SwitchTotemExchange();
	/// Where in the scene the button of the bag (1), the tasks (2) or the story (3) is.
	Vec3 GetFunctionBtnPosition(int id) const;
	/// The hero wears another frame around his head.
	void SetHeroHeadFrame();
	Vec3 GetGuidePosition(int GuideID) const override;

	/// Looks again where a red dot tells of something to do.
	void SetRedHint();
	/// The same for pets that can be awakened.
	void CheckPetAwakenRedPointHint();

	/// The game service offers something else to this player; one of its offers (0 to 2) is over.
	void SetRecommendButton();
	void CloseRecommendButton(int type);
	void CloseRecommendAniamtion(int type);
	/// Something was bought: packs that hold it need not be offered any more.
	void InitNewRecommend();
	void UpdateFirstCharge();

	/// An inheritance has been recorded or used. Its button is always there.
	void ShowResourceRecovery(bool) {}

private:
	void ArrangeGroups();
	void ShowCorners(bool on);
	Task Refresh();
	Task OfferLater();
	/// Shows its texts in the language that was chosen just now.
	void ReSetText();

	Ref<StatusBars> bars;
	Ref<WorldState> world;
	Ref<SunshineHint> sunshine;
	Ref<InvasionState> invasion;
	Ref<CornerGroups> corners;
	Ref<UpperRow> upper;
	Ref<LowerRow> lower;
	Ref<PopOutLists> lists;
	Ref<IconStrip> strip;
	Ref<HeroPortrait> portrait;
	Ref<GuideButtons> guide;
	Ref<RedPoints> points;
	Ref<OfferButtons> offers;
	Ref<RecommendButtons> recommended;
	Ref<NewRecommendIcons> packs;
	TaskRef refresh;
	Vec2 size; ///< of the canvas for which the groups are arranged
};
