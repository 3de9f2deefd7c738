#pragma once

/// What the hero is able to do: what his role gives him, his own changes, and all that he owns and wears
/// (game/units/Attributes.h has the numbers). Part of Hero.
class HeroAttributes {
public:
	/// The attribute as it counts everywhere. Asking for the highest hit points, vigour or food also keeps the present
	/// ones in proportion when the highest have changed.
	static float GetHeroAttrib(int AttribID, bool IsAddDailyBuff = true);
	/// The part of it that comes from features of the normal world, before its bounds.
	static float AttribSystemAddition(int AttribID, bool IsAddDailyBuff);
	/// All attacks together, and all defences.
	static float GetHeroAtt(bool IsAddDailyBuff);
	static float GetHeroDefend(bool IsAddDailyBuff);
	/// The highest hit points without what can be taken off or wears off; for revived heroes.
	static float GetHeroMaxHp();
	/// The share of the hit points that is left.
	static float GetHpVaule(int TargetUnit);

	/// What the present hero's role gives, or any role.
	static float GetHeroBaseAttrib(int AttribID);
	static float GetRoleBaseAttrib(int roleID, int AttribID);

	/// The hero's own changes: numbers, and shares (0.1 for 10 percent).
	static float GetHeroChangeAttrib(int AttribID);
	static float GetHeroChangeAttribPara(int AttribID);
	/// Changes of injuries go to the injuries themselves.
	static void ChangeAttrib(int AttribID, float num);
	static void ChangeAttribPara(int AttribID, float num);

	/// Tells the highest hit points, vigour or food, to keep the present ones in proportion.
	static void SetAttribPara(int AttribID, float num);
	/// The same for all three.
	static void InitLiftAttrrib();
};
