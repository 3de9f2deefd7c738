#pragma once

#include "game/app/Singleton.h"

#include <string>
#include <utility>
#include <vector>

/// Tells what the player has got. What comes at once is added up and shares a toast, as far as it has room, and a
/// dialog that lists it keeps it away. What comes for a reason of its own has toasts of its own, that begin with it:
///
///     GainToast::Reason reason(Word(FromYesterday));
class GainToast : public Singleton<GainToast> {
public:
	static void Tell(const std::string &item, int count);
	/// Nothing of what was got in this frame is told.
	static void Forget();

	void LateFrame() override;

	/// Of all that is told while it lives.
	class Reason {
	public:
		explicit Reason(std::string heading);
		Reason(const Reason &) = delete;
		~Reason();

	private:
		std::string before; ///< the reason within which this one lives
	};

private:
	struct Group {
		std::string heading;
		std::vector<std::pair<std::string, int>> gains;
	};

	std::string reason; ///< for what is told now
	std::vector<Group> groups;
};
