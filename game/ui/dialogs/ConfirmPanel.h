#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What the two confirm dialogs have in common: a question, a button that does it and one that does not.
class ConfirmPanel : public Panel, protected Answering {
public:
	using Action = std::function<void()>;

	void Created() override;
	void Shown() override;
	/// Where the tutorial points.
	Vec3 GetGuidePosition(int guideID) const;

protected:
	/// An empty caption for the second button leaves the first one alone, in the middle.
	void Ask(std::string title, std::string desc, Align textAnchor, std::string trueName, std::string falseName);
	/// With a close button of its own, so that the second button is a choice too.
	void SetHasRet(bool hasRet);

	void OnClickTrueBtn();
	void OnClickFalseBtn();
	void OnCloseBtn();

	std::string trueBtnName, falseBtnName;
	Action EventAction, TrueCallback, FalseCallback;
	bool IsIgnoreStop = false; ///< can be answered while the world's clock stands still

private:
	/// A screen above has stopped the world.
	bool IsHeldUp() const;

	bool hasRet = false;
};
