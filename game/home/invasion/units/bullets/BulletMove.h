#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/units/AIModule.h"
#include "game/save/Records.h"
#include "game/units/MonsterInfo.h"

/// Who has fired: a defence building or, without one, the crystal.
struct Shooter {
	std::shared_ptr<DefenseBuild> build;
	NodeRef view;

	/// Gives a bullet's picture its look and size. False when the shooter has no bullets.
	bool Dress(Image &picture) const;
	bool CanSee(const MonsterInfo &monster) const;
	Blow Roll(const Invader &monster) const;
};

/// A bullet that flies straight on, until it meets a monster that its shooter can see, or leaves the map.
class BulletMove : public Panel {
public:
	void Init(Shooter shooter, const Node &target);

	void Frame() override;

private:
	Shooter shooter;
	Vec2 direction, size;
};

/// A ring that widens for a second and hurts every monster that it reaches, once and past its shield. No layout of the
/// game carries it.
class BulletDiffused : public Panel {
public:
	void Init(Shooter shooter);

	void Frame() override;

private:
	Shooter shooter;
	Records<MonsterInfo> reached;
};
