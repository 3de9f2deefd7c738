#pragma once

#include "game/app/Singleton.h"
#include "game/ui/dialogs/Dialog.h"

#include <vector>

/// Offers several things to do as buttons, of which the player chooses one.
class SelectOperationPanel : public Singleton_Simple<SelectOperationPanel>, Answering {
public:
	struct Operation {
		std::string name;
		std::function<void()> clickCallback;
		float speed = 1;           ///< seconds that it takes
		bool enableSlider = false; ///< it takes time, which a bar shows
	};

	/// Without the close button the player has to choose.
	void Init(std::string title, std::vector<Operation> operationList, bool hasRetButton);

	void Created() override;

private:
	void OnClickOperation(const NodeRef &row, const Operation &operation);
	void Finish(const std::function<void()> &callback);
	void OnClose() { LoadPanel::ClosePanel(node); }
	bool ableClick = true;
};
