#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

/// One collection: its places, and what the fragments in them add.
class DebrisCollectChildPanel : public Dialog<DebrisCollectChildPanel> {
public:
	void Init(int id);
	void Created() override;

	/// What the fragments of a collection (0: of all) add, an attribute to a line.
	static std::vector<std::string> Lines(int collection);

private:
	void InitGrid();
	void InitRight();
	void OnClickChildIcon(int place);
	void OnClickHelp();

	int collection = 0;
};
