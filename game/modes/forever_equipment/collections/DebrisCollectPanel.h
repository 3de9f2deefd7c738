#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The collections: fragments on the first page, talismans on the second (TalismanPage).
class DebrisCollectPanel : public Dialog<DebrisCollectPanel> {
public:
	void Init();
	void InitTagRedPoint();

	void Created() override;

private:
	void OnClickTag(int index);
	void InitCollectList();
	void InitAttrib();

	int currentTagIndex = 1;
};
