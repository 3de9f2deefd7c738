#pragma once

/// What each of the things that the hero owns adds to an attribute. Part of Hero.
class HeroBonuses {
public:
	static float GetAchievementReward(int AttribID);
	static float GetShopTalentEffect(int AttribID);        ///< talents of the account
	static float GetNowFileShopTalentEffect(int AttribID); ///< talents of this game, which count besides
	/// Skins and decorations count once, whoever owns them: what the account has leaves the list of this game.
	static float GetHeroSkinEffect(int AttribID);
	static float GetHeroHeadFrameIEffect(int AttribID);
	static float GetHomeSkinIEffect(int AttribID);
	static float GetHomeDecorateEffect(int AttribID);

	static float GetStrengthenAttrib(int AttribID);
	static float GetAdvanceAttrib(int AttribID);
	static float GetHomeStrengthenAttrib(int AttribID);
	static float GetHomeAdvanceAttrib(int AttribID);
	static float GetAdAttrib(int AttribID); ///< adverts watched for attributes

	/// Worn equipment that is not broken.
	static float GetHeroEquipAttrib(int AttribID);
	/// On the two exploration maps where equipment counts for itself, also when broken, sums are worked out at most
	/// every 10 seconds. Whoever changes what is worn has them renewed.
	static float GetCacheHeroEquipAttribute(int attributeID);
	static void UpdateCacheHeroEquipAttribute();
};
