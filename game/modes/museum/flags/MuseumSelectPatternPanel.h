#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace Museum {

class MuseumFlag;

/// Lets the player choose the pattern of a flag among those he has.
class MuseumSelectPatternPanel : public Dialog<MuseumSelectPatternPanel> {
public:
	void Init(const MuseumFlag &flag, std::function<void(int pattern)> callback);
	void Created() override;

private:
	void OnClickItem(int id);
	void Mark();

	int currentClick = 0;
	std::function<void(int pattern)> callback;
};

}
