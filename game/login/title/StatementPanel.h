#pragma once

#include "engine/ui/Panel.h"

/// The first screen: advice on healthy playing, then the licence notice. Leads on to the login or the title.
class StatementPanel : public Panel {
public:
	void Created() override;

private:
	Task ShowTexts();
	void LeadOn();
};
