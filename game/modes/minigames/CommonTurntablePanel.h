#pragma once

#include "engine/base/Shared.h"
#include "game/modes/minigames/TurntableSpin.h"
#include "game/modes/minigames/TurntableSpins.h"
#include "game/ui/dialogs/Dialog.h"

namespace MiniGame_Common {

/// A wheel of fortune with one winning sector. The first spin is free; ten more can be had for an advert each.
class CommonTurntablePanel : public Dialog<CommonTurntablePanel> {
public:
	using Action = std::function<void()>;

	float Radius = 190; ///< of the wheel's face
	FIELDS(Radius)

	/// One of the two is called before it closes: after a win, or when the player gives up. A wheel that was left goes
	/// on with its spins.
	void Init(int cellNum, Action FinishCallback, Action CloseCallback, int winningSpin,
	          Shared<TurntableSpins> spins = {});
	/// Draws beforehand which spin will win, from 1 on; one more than there are when none does.
	static int DrawWinningSpin(int cellNum);

	void Created() override;

private:
	void CreateTurntable();
	void OnButtonClick();
	void OnClickRet();
	void OfferAnotherSpin();
	TurntableSpin NextSpin() const;
	Task Spin();
	void EndSpin();
	void ShowSpins();
	void Close(const Action &callback);
	void OnClose() { Close(CloseCallback); }

	int cellNum = 0, winningSpin = 0;
	Shared<TurntableSpins> spins;
	Action FinishCallback, CloseCallback;
	TaskRef spinning;
};

} // namespace MiniGame_Common
