#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <memory>

struct OutMapUnitData;
namespace CSV {
class survive_instance_event;
class survive_monster_def;
} // namespace CSV

namespace NewMap_2 {

/// Before the hero fights with something on the map, or works at it: what it is, what it takes, and what there may be
/// to find. Who has been on the map for days gets away from a fight less and less often, and in the end never.
class OutMapEventPanel : public Dialog<OutMapEventPanel> {
public:
	static constexpr int Left = 3; ///< the result when he went away

	/// `begin` starts the fight or the work. From a fight's panel `end` hears that he went away.
	void Init(std::shared_ptr<OutMapUnitData> data, int EventID, std::function<void()> begin,
	          std::function<void(int result)> end);
	/// How long his tools last, after he was given one.
	void UpdateHint();

	void Created() override;

private:
	bool IsFight() const;
	void InitTopInfo();
	void InitPetList();
	void InitDropList();
	void OnClickTrueBtn();
	void LeaveOnlyTheFight();
	void OnClose();

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	const CSV::survive_monster_def *survive_Monster_Def = nullptr;
	std::function<void()> WorkCallBack;
	std::function<void(int result)> endCallback;
};

} // namespace NewMap_2
