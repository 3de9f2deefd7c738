#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

struct Handyman;

/// Trains a scientist in one of his six sciences.
class HandymanStudyPanel : public Dialog<HandymanStudyPanel> {
public:
	void Init(std::shared_ptr<Handyman> handyman);

	void Created() override;

private:
	void Show();
	void OnClickTrueBtn();

	std::shared_ptr<Handyman> ThisHandyman;
	int ClickCoursesID;
};
