#pragma once

#include "game/world/places/PlacePanel.h"

struct RaceInfo;
namespace CSV {
class monster_grow;
}

/// All about a herd: its habits, size and place in the food chain. One that has died out can be brought back for
/// diamonds.
class RaceInfoPanel : public PlaceDialog<RaceInfoPanel> {
public:
	void Init(const std::shared_ptr<RaceInfo> &race);

	void Created() override;
	void Frame() override;

private:
	void OnClickReLiveBtn();
	void OnClickTrueBtn();
	/// Shows the herd as it is now.
	void UpdateState();

	std::shared_ptr<RaceInfo> ThisRace;
	int shownNum = 0;
	const CSV::monster_grow *species = nullptr;
};
