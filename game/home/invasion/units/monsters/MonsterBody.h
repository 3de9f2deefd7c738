#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/home/invasion/units/InvasionUnit.h"
#include "game/home/invasion/units/monsters/DeBuffInfo.h"
#include "game/home/invasion/units/monsters/MonsterTalents.h"

#include <map>
#include <optional>

/// An invader as far as things are done to it: how it takes damage, is slowed and poisoned, dies, and how it looks
/// meanwhile. What it does itself is MonsterAI.
class MonsterBody : public InvasionUnit {
public:
	static Ref<MonsterBody> Of(const Invader &monster);

	/// Its shield takes a share. Gives what reached its life.
	int MonsterDamage(int damage);
	/// Takes a blow and shows it.
	void Suffer(Blow blow);
	/// The same for that of a powder keg, after which it neither splits nor rises again.
	void SufferBlast(Blow blow);
	/// Being attacked sets off the same talents as attacking.
	void DamageText(const std::string &hint, DamageType type = 普通伤害) override;
	/// False when it has one of that kind already.
	bool AddDeBuff(DeBuffInfo debuff);

	/// Where bullets hit it, in the units of the map: the inner half of its picture. None while that is hidden.
	std::optional<Rect> HitBox() const;
	/// Seconds for a cell; 0 while it is held.
	float MoveSpeed = 1;

protected:
	void Init(Invader monster);
	float GetMonsterAttrib(int id) const;
	bool IsHeld() const { return MoveSpeed <= 0; }

	void UpdateShield();
	void Burn();
	/// Bar, death and removal.
	void UpdateHp();
	void UpdateDeBuff();
	void ShowBuffAppearance();

	Invader MInfo;
	MonsterTalents talents;
	BlastAnimation blast;

private:
	float GetMoveSpeed() const;
	void InitEffectIcon();
	void AddEffectIcon(int talentID);
	void CloseEffectIcon(int effect);
	void SilenceBreakEffect();
	void Rise();
	void Die();
	Color Tint() const;
	float Flicker();

	std::map<DeBuffInfo::Kind, DeBuffInfo> DeBuffDic;
	float usualPace = 1, DeadST = 0;
	bool IsDead = false, IsFlicker = false;
	NodeRef poisonSign;
	Ref<Image> shieldFill;
	Ref<Text> countdown;
};
