#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

class CountControl;
struct Pet;

/// Asks how much a pet is to eat, and feeds it.
class PetFeedPanel : public Dialog<PetFeedPanel> {
public:
	/// Calls back after a feeding.
	void Init(std::shared_ptr<Pet> p, std::function<void()> callback);

	void Created() override;

private:
	void SetNumHint();
	void OnClickTrueBtn();
	void OnClose() { LoadPanel::ClosePanel(node); }

	std::shared_ptr<Pet> pet;
	std::function<void()> FeedCallBack;
	Ref<CountControl> count;
};
