#pragma once

#include <memory>

namespace Clock {

/// Game time stands still while somebody holds it. A screen keeps one of these and begins it; time goes on when the last
/// has ended, or is gone with its screen.
class Hold {
public:
	void Begin();
	void End() { share.reset(); }
	/// Whether anybody holds it.
	static bool IsOn();

private:
	std::shared_ptr<void> share;
};

} // namespace Clock
