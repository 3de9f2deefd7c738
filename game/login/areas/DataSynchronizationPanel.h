#pragma once

#include "engine/ui/Panel.h"

/// Fetches the account's backup when this device does not know it, or when games are damaged here, and puts it in their
/// place.
class DataSynchronizationPanel : public Panel {
public:
	static std::string GetCodeString(int code);

	void Created() override;
	/// Without its own question, for a player who has been asked already.
	void Begin() { Run(Download()); }

private:
	Task Download();
	void Fail(const std::string &FailMsg);
	void GoOn(const std::string &reason);
	void Finish();
	void Leave();

	int failures = 0;
	std::vector<std::string> sent; ///< the labels of this device's games, if an earlier backup holds them all
};
