#pragma once

#include "game/ui/dialogs/Dialog.h"

class Json;

/// Takes a gift code, and gives what the game service has for it.
class CDKPanel : public Dialog<CDKPanel> {
public:
	/// Sixteen letters or digits, or eight digits.
	static bool CheckCDK(std::string_view cdk);

	void Created() override;

private:
	void OnClickExchange();
	static void TakeAnswer(const Json &answer);
};
