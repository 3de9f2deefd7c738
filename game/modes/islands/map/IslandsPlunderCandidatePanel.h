#pragma once

#include "game/modes/islands/Island.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

namespace IslandsPlunder {

/// Who waits for an island, and the ways into the queue and out of it. It closes when the island is free.
class IslandsPlunderCandidatePanel : public Dialog<IslandsPlunderCandidatePanel> {
public:
	void Init(std::shared_ptr<Island> island);
	void Created() override;
	void Frame() override;

private:
	void Refresh();
	void OnClickCandidate();
	void OnClickCancelCandidate();

	std::shared_ptr<Island> island;
};

} // namespace IslandsPlunder
