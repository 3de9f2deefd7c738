#pragma once

#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Toggle.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/save/Records.h"

#include <optional>

/// The pop-up that tells about a unit or a buff, beside what was tapped. Any other tap closes it. Layouts place it with
/// <unitcard>.
class UnitCard : public Panel {
public:
	struct Values {
		std::string name;
		float attack = 0, defence = 0;
		int view = 0, hp = 0;
	};
	/// Of a unit of a formation, as its fight has them.
	static Values ValuesOf(NewFightData &data, FightUnit &unit);

	/// Opens it beside a widget, or closes it when it is open there. Whether it is open now.
	bool Toggle(NodeRef beside);
	void Close() { node->Show(false); }
	bool IsOpenAt(const NodeRef &place) const { return node->Shown() && subject == place; }
	/// The tap of this frame leaves it open.
	void KeepOpen() { tappedIn = Clock::Frame(); }

	/// Without values there are only the lines.
	void ShowValues(const std::optional<Values> &values);
	void ShowLines(const std::vector<std::string> &lines);
	void ShowSkills(int level, const std::vector<int> &sets, float attack, const std::vector<int> &disabled = {});
	void ShowSkills(const FightUnit &unit, float attack) {
		ShowSkills(unit.UnitLv, {unit.SkillSetID}, attack, unit.DisabledSkillIDs);
	}
	/// Those that are in force at that action of that round.
	void ShowBuffs(const Records<NewFightBuffInfo> &buffs, const std::vector<PassiveEffectsData> &passives, int round,
	               int action);

	void LateFrame() override;
	void Arrange() override;

private:
	void ShowNothing(int word);

	NodeRef subject;
	Vec2 anchor; ///< where that was, from the middle of the canvas
	int64_t tappedIn = 0;
};
