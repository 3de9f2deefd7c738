#pragma once

/// How well the last run went, read from the monsters and buildings as it left them. Part of HomeInvasionModule.
class InvasionScore {
public:
	/// The share of their life that the home buildings have lost together.
	static double GetBuildBreakage();
	static int GetBadBuildNum();
	/// Those of the level itself. One that has split counts as killed when all its offspring are down too.
	static int GetMonsterNum();
	static int GetKillMonsterNum();
	static float GetKillMonsterPara();
	/// 1 to 5.
	static int GetScoringStar();
	/// By how much drops and points are multiplied.
	static float GetDropPara(int star);
	/// The points that the run is worth.
	static int AddIntegral();
};
