#pragma once

#include "engine/draw/TextLayout.h"
#include "game/ui/dialogs/Dialog.h"

#include <string>
#include <vector>

/// Something to read that takes several pages.
class PaginationHintPanel : public Dialog<PaginationHintPanel>, Answering {
public:
	struct PaginationHint {
		std::string text;
		Align textAnchor = Align::UpperLeft;
		int fontSize = 20;
	};
	/// Type 1 is for pages that fit the screen, any other for pages that can be moved. The callback runs when the
	/// player confirms. Without pages nothing is shown.
	void Init(std::string title, int type, std::vector<PaginationHint> hintList, std::function<void()> callback = {});

	void Created() override;

private:
	void ShowPage(int page);
	void Turn(int by);
	void OnClickTrueBtn();

	Ref<Text> desc;
	std::vector<PaginationHint> hintList;
	int hintIndex = 0;
	std::function<void()> callback;
};
