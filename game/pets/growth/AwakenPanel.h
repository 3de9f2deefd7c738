#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

class OneKeyAwakening;
class SingleAwakening;
struct Pet;

/// Awakens pets, on two pages: one pet with materials chosen by hand, or all that can be at once. Each page is a
/// component of its own in growth/awakening.
class AwakenPanel : public Dialog<AwakenPanel> {
public:
	/// With `redPoint` a dot leads to the second page, if a pet can be awakened now.
	void Init(bool redPoint);
	/// With that pet chosen.
	void Init(std::shared_ptr<Pet> pet, bool redPoint);
	/// What a button "go and awaken" of that dialog does.
	static void OpenFor(std::shared_ptr<Pet> pet);

	void Created() override;
	void FirstFrame() override;

private:
	void ShowPage(bool isSingle);
	void OnClickPetAwakenTop();
	void OnClickPetOneKeyAwakenTop();
	void OnClickClose();

	Ref<SingleAwakening> single;
	Ref<OneKeyAwakening> oneKey;
	std::shared_ptr<Pet> firstChosen;
};
