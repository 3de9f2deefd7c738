#pragma once

#include "game/ui/dialogs/Dialog.h"

struct Sprite;

/// What a desktop computer does in place of a share SDK: it shows the picture and where it lies, and sends nothing.
class PracticeSharePanel : public Dialog<PracticeSharePanel> {
public:
	enum class Result { Success, Fail, Cancel };
	/// The answer comes in a later frame, with the reason of a failure. The quirks of `DeskHost` for "Share" hold.
	static void Share(const std::string &file, std::function<void(Result, std::string reason)> answer);

	void Created() override;

private:
	void End(Result result);

	std::shared_ptr<const Sprite> picture;
	std::function<void(Result)> ended;
};
