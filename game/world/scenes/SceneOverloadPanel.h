#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The fade through which the hero enters a map: the screen goes black, the maps change, and after a second it is
/// light again.
///
///     if (auto fade = Open<SceneOverloadPanel>()) fade->Init(scene);
class SceneOverloadPanel : public Dialog<SceneOverloadPanel> {
public:
	int OverloadMapID = 0;
	void Init(int MapID) { OverloadMapID = MapID; }

	void Created() override;
	void Frame() override;

private:
	void Jump() const;

	Ref<Image> BGImage;
	double BlackST = 0; ///< game time at which it was black
	bool isDarkening = true;
};
