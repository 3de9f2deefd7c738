#pragma once

#include "engine/base/Jobs.h"
#include "engine/draw/Video.h"

#include <optional>

namespace Routes {

/// A way over a map that a worker looks for.
template<class Way> class RouteSearch {
public:
	/// The question is a function that gives the way; it must own all that it needs. Whatever was asked before is
	/// forgotten.
	template<class Question> void Begin(Question question) { search = Background(std::move(question)); }
	bool Runs() const { return search.has_value(); }
	/// Hands the way over once it is there. Without a window that is at the first asking, so that a run does not depend
	/// on how fast the workers are.
	bool Take(Way &way) {
		if (!search) return false;
		if (Video::IsHeadless()) search->Wait();
		if (!search->Done()) return false;
		way = search->Result();
		search.reset();
		return true;
	}

private:
	std::optional<Job<Way>> search;
};

} // namespace Routes
