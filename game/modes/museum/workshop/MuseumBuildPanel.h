#pragma once

#include "game/items/costs/Costs.h"
#include "game/modes/museum/collection/PlaceObject.h"
#include "game/ui/dialogs/Dialog.h"

class CountControl;

namespace Museum {

/// All about one thing of the museum, and in build mode the way to make it: decorations and coins have a recipe, some
/// of them a second one.
class MuseumBuildPanel : public Dialog<MuseumBuildPanel> {
public:
	enum OpenType { Build, View };

	/// `built` runs whenever some were made.
	void Init(OpenType openType, const MuseumProp &prop, std::function<void()> built = {});
	void Created() override;

private:
	void InitMaterial();
	void OnClickReplaceMaterial();
	void OnClickBuild();
	/// What one of it takes, by the recipe that the player chose.
	const Costs &Recipe() const { return useReplaceMaterial ? replaceMaterial : material; }
	int GetSelectMaxCount() const;
	void OnClose() { LoadPanel::ClosePanel(node); }

	OpenType openType = View;
	MuseumProp prop;
	std::function<void()> built;
	Costs material, replaceMaterial;
	bool useReplaceMaterial = false;
	Ref<CountControl> count;
};

}
