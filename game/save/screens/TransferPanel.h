#pragma once

#include "engine/base/Jobs.h"
#include "engine/ui/Panel.h"

#include <atomic>
#include <optional>

/// Base of the screens that send the archive of the player's files somewhere or fetch it. Its bar only shows that work
/// goes on.
class TransferPanel : public Panel {
public:
	void Frame() override;
	void Removed() override { Cancel(); }

protected:
	using Cancelled = std::shared_ptr<std::atomic<bool>>;

	/// Shows the progress view and works beside the game. The work looks at `cancelled` before it changes the player's
	/// files. One job runs at a time; while an earlier one cannot be stopped, this one fails at once.
	void Start(int titleWord, std::function<bool(Cancelled cancelled)> work);
	/// From now on the job's outcome counts for nothing.
	void Cancel();
	bool Waiting() const { return job.has_value(); }
	void HideProgress();
	/// The job is over.
	virtual void SetResult(bool success) = 0;

private:
	std::optional<Job<bool>> job;
	Cancelled cancelled;
	int ProgressSpeed = 1; ///< bar lengths a second
};
