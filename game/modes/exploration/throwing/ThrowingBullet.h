#pragma once

#include "game/modes/exploration/units/IAttacked.h"

namespace CSV {
class survive_arrow_def;
}

namespace NewMap_2 {

/// Makes what flies over the map: copies of the templates in "Map/Bullets", each named by its arrow, or "Item" for all
/// else.
class ThrowingBullet {
public:
	/// Places on the map's picture. `bulletID` is a row of survive_arrow_def, or below 1 for a weapon that is thrown
	/// itself.
	static void CreateBullet(Vec2 start, Vec2 end, OutMapUnitType attacker, int equipID, int bulletID);
};

/// A weapon or an arrow in the air. It flies straight to its end, and hits the first unit on the way that it can hurt.
class ThrowingBulletMove : public Component {
public:
	void Init(Vec2 end, OutMapUnitType attacker, int equipID, int bulletID);

	void Frame() override;

protected:
	bool AbleAttack(const IAttacked &target) const;
	/// It has hit somebody, or has come to its end.
	virtual void CauseDamage(IAttacked &target) { Hurt(target); }
	virtual void MoveEnd() { node->Remove(0.5f); }
	void Hurt(IAttacked &target) { target.BeInjured_LongRange(attacker, equipID, bulletID); }

	OutMapUnitType attacker = OutMapUnitType::None;
	int equipID = 0, bulletID = -1;
	const CSV::survive_arrow_def *survive_Arrow_Def = nullptr;

private:
	Vec2 end, direction{1, 0};
	bool IsMove = false;
};

/// Leaves a bait where it comes down, which beasts within ten boxes follow.
class BaitArrow : public ThrowingBulletMove {
protected:
	void CauseDamage(IAttacked &target) override;
	void MoveEnd() override;

private:
	void InstantiateEffect();
};

/// Hurts everybody around, once.
class ExplodingArrow : public ThrowingBulletMove {
protected:
	void CauseDamage(IAttacked &) override { Explode(); }
	void MoveEnd() override;

private:
	void Explode();
};

} // namespace NewMap_2
