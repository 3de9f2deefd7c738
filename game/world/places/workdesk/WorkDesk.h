#pragma once

#include "engine/scene/Task.h"

#include <cstdint>

namespace CSV {
class work_desk_def;
}

/// The work desk, which goes on with its order as the world's time passes.
class WorkDesk {
public:
	/// Works for so many world seconds. One piece at the most is finished at a time; what is left of the time counts
	/// for the next one.
	static void UpdateProcess(int64_t passTime);

private:
	static void Finish(const CSV::work_desk_def &row);
	static Task ReportFinished(int type, int id);
};
