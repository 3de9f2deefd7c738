#pragma once

/// The skills that the player learns in the camps of the Lost Land. They last, whatever becomes of the exploration.
class LostLandSkillModule {
public:
	enum Effect {
		RaisedBox = 1,
		OpenedBox,
		BetterSecondDrop,
		HeroAttribute,
		ShorterRounds,
		LessSpending,
		MoreExperience,
		MoreCapacity,
		Gift
	};

	static bool IsLearned(int skill);
	/// Pays for it and learns it; false, and nothing is taken, when something is missing or it is learnt already.
	static bool Learn(int skill);
	/// Whether it changes a box, which one would like to see.
	static bool IsUpdateBoxState(int skill);
	/// What the learnt ones make of a round's length, its cost or its experience, in percent.
	static float GetSkillEffect(int effect);

private:
	static void Skill_Effect(int skill);
};
