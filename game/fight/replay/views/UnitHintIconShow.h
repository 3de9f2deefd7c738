#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

/// Keeps the marks on a unit's picture in step with its record: bars, buffs, locks, and what else befalls it.
class UnitHintIconShow : public Panel {
public:
	void Init(std::shared_ptr<NewFightData> data, std::shared_ptr<FightUnit> unitInfo);
	void Frame() override;

private:
	void SetBuffIcon();
	void SetLock();
	void ShowBars();
	void ShowDragonsState();
	bool IsHaveDeBuff(int effect) const;
	bool IsHavePassive(int effect) const;
	bool IsEndangered() const;
	float Shield() const;

	std::shared_ptr<NewFightData> fightData;
	std::shared_ptr<FightUnit> unit;
	Ref<Image> hpBar, shieldBar;
	NodeRef blind, giddiness, endangered, attackLock, skillLock;
	int NowRoundNum = 1, DragonsState = 0;
	bool IsShowLock = false; ///< no lock has appeared since the buffs changed
	bool isDragon = false;
};

/// Turns the stars over a confused unit.
class UnitGiddinessAnimation : public Component {
public:
	void Frame() override;

private:
	double nextChange = 0;
	int index = 0;
};
