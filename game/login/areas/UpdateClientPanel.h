#pragma once

#include "engine/ui/Panel.h"

/// Says that there is a newer version of the program. There is no way past one that is compulsory.
class UpdateClientPanel : public Panel {
public:
	void Created() override;
	void FirstFrame() override;

private:
	void OnClickGotoAppStore();
	void OnClickCancel();
};
