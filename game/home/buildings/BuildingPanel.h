#pragma once

#include "engine/ui/Panel.h"

#include <memory>

struct FunctionBuild;
namespace CSV {
class device_def;
}

/// Base of the screens of the home's buildings. It has their title and their way out, and the strip at their top
/// (<buildstrip>): the building with its durability, which opens the repair, what its next level takes, and the button
/// that builds or raises it once a bar has run. Nothing is recorded before the bar is full.
class BuildingPanel : public Panel {
public:
	void Created() override;
	void Frame() override;

protected:
	/// In what the strips differ.
	struct Manner {
		bool needsDurability = true; ///< one that is worn out cannot be raised
		bool showsRepairMark = true;
		bool isGuarded = true;       ///< taps ask the click guard, and wait while the bar runs
		const char *body = "Center"; ///< what lies below the strip
	};
	virtual Manner Ways() const { return {}; }
	static constexpr int NotBuilt = 371; ///< the text that refuses a building site

	/// Shows the frame and the strip for a building of the home. Without one it says so, closes and gives false.
	bool ShowBuilding(FunctionBuild *build);
	void InitTop();
	/// The building has been built or raised.
	virtual void AfterStep() = 0;
	/// Something above this screen may have taken materials, or the bar has begun to run.
	virtual void ShowMaterials() { InitTop(); }
	/// Whether the strip is out of the player's reach for now.
	virtual bool IsBusy() const { return false; }

	/// Whether a tap may act. Ask once for each.
	bool Accepts() const;
	bool IsWorking() const { return work.Running(); }
	const CSV::device_def &Device() const;

	std::shared_ptr<FunctionBuild> ThisBuild;

private:
	void ShowSite(bool isSite);
	void OnClickLvUp();
	void OnClickLvUpMaterial();
	void OnClickBuildIcon();
	void OnClickRet();
	Task Work();

	TaskRef work;
};
