#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/items/OperationPlace.h"
#include "game/ui/GuideTarget.h"

#include <vector>

class LostHealth;
class RestoringItems;

/// Explains one of the values on the main screen: how the hero is and what helps, or how the world is and what comes
/// next.
class MainAttribInfoPanel : public Panel, public GuideTarget {
public:
	static Global<Ref<MainAttribInfoPanel>> Me;
	enum Page { Hp = 1, Vigour, Food, Season, Weather, Temperature, Time };

	void Created() override;
	void Frame() override;

	void Init(int AttribType, OperationPlace operationPlace);
	/// Looks again, after something was eaten.
	void ResetInfo();
	void OnClickRet();
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(At("Ret")); }

private:
	void Fill();
	void FitFrame();
	int StateOfPage() const;
	void ShowNumber();
	void ShowMeals();
	void FillHero();
	void FillSeason();
	void FillWeather();
	void FillTemperature();
	void FillTime();
	void FillClock();
	void ShowStates(const std::vector<int> &states);

	int page = 0;
	OperationPlace place = OperationPlace::Normal;
	Ref<RestoringItems> items;
	Ref<LostHealth> lost;
};
