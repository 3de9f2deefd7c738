#pragma once

#include "game/modes/islands/IslandsPlunderRecord.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

namespace IslandsPlunder {

/// The player's history on the islands, the newest first.
class IslandsPlunderRecordPanel : public Dialog<IslandsPlunderRecordPanel> {
public:
	void Created() override;
	/// What a line of it says; empty for one that no table knows.
	static std::string Tell(const IslandsPlunderRecord &record);

private:
	std::vector<std::string> shown;

	void ShowRecords();
};

} // namespace IslandsPlunder
