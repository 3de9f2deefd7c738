#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"

struct Handyman;

/// What a helper may bring back from a scene, before he leaves and while he is there; and what he has brought.
class HandymanDelegateRewaedPanel : public Dialog<HandymanDelegateRewaedPanel> {
public:
	enum Entry { Departure = 1, Prospects, Harvest };
	/// For a harvest, he comes home with it now.
	void Init(int IntoType, std::shared_ptr<Handyman> handyman, int SceneID);

	void Created() override;

private:
	void ShowProspects();
	void OnClickTrueBtn();
	void OnClose();

	int IntoType = Prospects, SceneID = 0;
	std::shared_ptr<Handyman> ThisHandyman;
};
