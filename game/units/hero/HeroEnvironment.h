#pragma once

#include "engine/scene/Task.h"

struct PropAmplificationData;

/// What season, weather, daytime, sleep, the map and timed meals do to the hero: a bonus on his attributes as long as
/// they last, and a change of his vital values every world hour. Part of Hero.
class HeroEnvironment {
public:
	struct Effect {
		float bonus = 0, hourly = 0;
	};
	/// What a row of role_attribute_relation or survive_role_attribute_relation gives now.
	static Effect EnvironmentEffectAttrib(int TabID);
	static Effect EnvironmentEffectAttrib_2(int TabID);

	/// How much of the hourly changes comes through: less while the tutorial explains something.
	static float HourlyShare();

	static float GetEnvironmentEffect(int AttribID);
	static float GetMapEffect(int AttribID);
	/// The hourly changes, for the world's clock.
	static Task EnvironmentEffectForUpdate();
	static Task UpdateMapEffect();

	/// Meals whose bonus lasts a while. It counts on the survival map on which they were eaten, or everywhere else.
	static int GetPropChangeAttrib(int id);
	/// For how many seconds the hero still feels such a meal where he is; 0 when he does not.
	static double MealLeft(PropAmplificationData &data);
	static double MealLeft(int food);
	static void AddChangeAttribProp(const PropAmplificationData &data);
	static void UpdataPropChangeAttribByTime(); ///< ends those whose time is over
	static void InitPropChangeAttrib();         ///< looks again which count, after a change of map or game
};
