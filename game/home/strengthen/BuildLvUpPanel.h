#pragma once

#include "engine/base/OrderedMap.h"
#include "game/ui/dialogs/Dialog.h"

/// The estate at a glance: the home at its grade, which leads to its strengthen room, and around it the buildings that
/// produce, each with a bar that fills towards its next production.
class BuildLvUpPanel : public Dialog<BuildLvUpPanel> {
public:
	/// Lets texts rise from the buildings that produced something.
	void AddDropHintText(const OrderedMap<int, std::vector<std::string>> &Dropinfo);

	void Created() override;
	void Frame() override { UpdateOutputBuild(); }

private:
	void InitBaseBuild();
	void InitOutputBuild(int id, NodeRef site);
	void UpdateOutputBuild();
	static void OnClickBuildTrans(int id);

	OrderedMap<int, NodeRef> sites;
};
