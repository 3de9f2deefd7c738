#pragma once

#include "game/world/places/PlacePanel.h"

/// The torn chart, on its board. Each drop is in the record at once.
class JigsawPanel : public PlaceDialog<JigsawPanel> {
public:
	void Created() override;

private:
	void OnClickGluingBtn();
};
