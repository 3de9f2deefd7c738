#pragma once

#include "game/home/strengthen/rooms/StrengthenRoom.h"
#include "game/ui/dialogs/Dialog.h"

/// Strengthens the home itself. A card for each grade tells what it brings. It is reached from the estate and leads
/// back there.
class HomeNurturesPanel : public Dialog<HomeNurturesPanel, StrengthenRoom> {
public:
	static constexpr int Cards = 7;

	void Created() override;

private:
	Manner Ways() const override;
	std::optional<Strengthening> Subject() const override;
	void Redraw() override;
	void OnClickRetBtn() override;
	void ShowCard(int index);

	int CardIndex = 1;  ///< a grade
	int shownGrade = 0; ///< the home's own
};
