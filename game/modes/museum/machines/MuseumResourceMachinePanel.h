#pragma once

#include "game/modes/museum/reports/MuseumRules.h"
#include "game/ui/dialogs/Dialog.h"

#include <map>

namespace Museum {

/// The museum's machines: what each holds, and what the player can do with it.
class MuseumResourceMachinePanel : public Dialog<MuseumResourceMachinePanel> {
public:
	enum OpenType { Full = 1, Overview = 2 }; ///< the second only tells how full they are
	void Init(OpenType openType);

	void Created() override;
	void Frame() override;

private:
	using Machine = MuseumResourceMachine::ResourceMachine;

	void InitResourceMachineList();
	void UpdateResourceMachine();
	void UpdateResourceMachine(const Machine &machine, const NodeRef &item);
	void UpdateFromService();
	void OnClickReceive(const Machine &machine);
	void OnClickUpgradation(const Machine &machine);
	void ResourceMachineUpgradation();
	void OnClickAccelerated(const Machine &machine);

	OpenType openType = Full;
	int upgrading = 0; ///< the machine for which the costs are shown
	float updateResourceMachineTimer = 0;
	float untilUpdate = 0;    ///< seconds for which the service is not asked again
	std::map<int, int> shown; ///< by machine, the minutes of which the goods are shown
};

}
