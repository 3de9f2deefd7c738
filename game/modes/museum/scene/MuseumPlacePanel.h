#pragma once

#include "game/modes/museum/collection/MuseumPropList.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

class MuseumEditor;

/// The bar below the museum's map: what can be put up, and the buttons that confirm or end a way of editing.
class MuseumPlacePanel : public Dialog<MuseumPlacePanel> {
public:
	void Created() override;
	void FirstFrame() override;
	bool IsListOpen() const { return At("BuildList")->Shown(); }
	/// How far it covers the map from the lower edge up, while the player edits.
	float Height() const;
	/// Folds the list away.
	void OnCloseBtn();

private:
	void ShowList(bool isShown);
	void OnClickOpenPlace();
	void OnClickPlaceItem(const MuseumProp &prop);
	void OnClickAllRecovery();
	void Refresh();

	Ref<MuseumPropList> list;
	int shownMode = 0;
};

}
