#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <memory>

struct OutMapUnitData;
namespace CSV {
class survive_instance_event;
}

/// Before the player begins to work at an event of the hex map: what it takes, who is with him, and what there may be
/// to find.
class OutMapEventPanel_Backup : public Dialog<OutMapEventPanel_Backup> {
public:
	/// The callback begins the work.
	void Init(std::shared_ptr<OutMapUnitData> unit, int EventID, std::function<void()> callback);

	void Created() override;

private:
	void InitTop();
	void InitPetList();
	void InitDropList();
	void OnClickTrueBtn();
	bool HasTools() const;

	std::shared_ptr<OutMapUnitData> unitData;
	const CSV::survive_instance_event *survive_Instance_Event = nullptr;
	std::function<void()> WorkCallBack;
};
