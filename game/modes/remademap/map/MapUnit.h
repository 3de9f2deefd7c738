#pragma once

#include "game/items/PropInfo.h"
#include "game/modes/remademap/map/MapUnitFunction.h"

#include <memory>

struct Sprite;

namespace RemakeMap {

enum class MapUnitStateType : int { Hide, Show, Dead };
/// What is there when a thing has been used up. The rules only ask whether it is nothing.
enum class ThingAfterUse : int {
	无变化,         ///< the same thing
	切换图片,       ///< the same with another picture
	切换下一个元件, ///< another thing
	消失            ///< nothing
};
/// The wait until it is back. The rules count game time, whatever is said here.
enum class CDTypeEnum : int {
	无CD,     ///< none
	游戏时间, ///< in game time
	现实时间  ///< in real time
};
enum class OperateState : int { None, Start, Operate, End };

/// What stands on a remade map: an ornament, or the part that creatures and things have in common. One that was used up
/// is back after a while, as often as it may.
class MapUnitBase {
public:
	enum Type : int { Creature = 1, Thing, Ornament };

	int id = 0, type = 0;
	std::string name, desc;
	int res = 0;
	float scale = 1;
	int CDType = 0, CDTime = 0; ///< world seconds until it is back
	int LimitTimes = 0;         ///< below 1 without limit
	bool isFullSatisfaction = true;
	std::vector<TypeParaStructure> showConditions;
	int UseTimes = 0;
	float DeadTime = 0; ///< world second; 0 while it is there
	bool IsDead = false;

	virtual ~MapUnitBase() = default;
	const Sprite *GetSprite() const;
	void Dead();
	void UpdateDeadState();
	virtual void OnUpdate() { UpdateDeadState(); }

	virtual void Save(Json &to) const;
	virtual void Load(const Json &from);
};

/// A creature, with what can be done with it.
class MapEvent : public MapUnitBase {
public:
	int TargetID = 0;
	std::vector<int> seasonParams{1, 1, 1, 1};
	std::vector<MapUnitFunction> unitFunctions;
};

/// A thing that comes and goes, by chance and conditions.
class MapThing : public MapUnitBase {
public:
	std::string desc_begin, desc_process, desc_end, button_begin, button_process, button_end;
	PropInfo openKey;
	std::string openKeyDesc;
	int openTime = 0;
	bool isConsumeKey = false;
	ThingAfterUse thingAfterUse = ThingAfterUse::无变化;
	int thingAfterUseParam = 0;
	TypeParaStructure function;
	bool isCanClick = true;
	int disp_prob = 0; ///< to appear, per 10000; below 1 always
	int decide_cd = 0; ///< world seconds between two such chances
	int disp_last = 0; ///< real minutes that it stays; below 1 as long as its conditions hold
	int if_award = 0, dispLastTime = 0;
	bool isShow = false;

	bool isExpendKey() const { return openKey.Type > 0; }
	bool IsShow() const { return isShow; }
	void UpdateShowState();
	void OnUpdate() override;
	void Save(Json &to) const override;
	void Load(const Json &from) override;

private:
	bool StaysShown() const;
	bool Appears() const;
};

/// The place of one of them on the map.
class MapUnit {
public:
	int id = 0;
	std::string name;
	int mapID = 0;
	std::shared_ptr<MapUnitBase> mapUnit = std::make_shared<MapUnitBase>();
	Vec3 position, scale{1, 1, 1};
	/// For the view that shows it.
	std::function<void(int type)> AnimateStartAction, AnimateEndAction;
	std::function<void(MapUnitStateType)> OnUnitStateChange;

	void Save(Json &to) const;
	/// The saved type decides whether it is a creature or a thing from now on.
	void Load(const Json &from);
};

} // namespace RemakeMap
