#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Hold.h"
#include "engine/ui/Panel.h"

/// The last screen of a game whose data cannot be used: says what is wrong, and leaves only the way out.
class DataExceptionPanel : public Panel {
public:
	static Global<Ref<DataExceptionPanel>> Me;
	void Created() override;

	/// Stops the game. Without a text of the caller's, a general one is shown.
	void Init(int code, const std::string &desc);
	/// Always eight digits: "0x000f4250".
	static std::string ConvertHex1(int value);

private:
	void OnClickTrue();

	Clock::Hold pause;
};
