#pragma once

/// The five values that the hero lives on, and the buffs that follow from them: five stages each of vigour, food, heat,
/// cold and the two kinds of injury. Part of Hero.
class HeroVitals {
public:
	/// Whole numbers, cut.
	static int GetHeroHp();
	static int GetHeroVigor();
	static int GetHeroFood();
	static int GetHeroInnerInjury();
	static int GetHeroOuterInjury();

	/// Adds to the value within its bounds, and tells the main screen. Only hit points may fall below 0.
	static void ChangeHeroHp(double num);
	static void ChangeHeroVigor(double num);
	static void ChangeHeroFood(double num);
	static void ChangeHeroInnerInjury(double num);
	static void ChangeHeroOuterInjury(double num);

	/// Looks again which buffs apply. A highest value below 0 is looked up.
	static void GetVigorState(int maxValue);
	static void GetFoodState(int maxValue);
	static void GetInterInjureState();
	static void GetOutInjureState();
	static void GetTemState();
	static void HighTemp(float TemVaule);
	static void LowTem(float TemVaule);
};
