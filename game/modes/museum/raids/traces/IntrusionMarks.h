#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/museum/raids/records/MuseumIntrusionMark.h"

namespace Museum {

/// The footprints that raiders have left in the museum on the screen, one under each number from 1 to 10, with the time
/// until they fade. The owner can wipe them off.
class IntrusionMarks : public Panel {
public:
	void Created() override;
	void FirstFrame() override { UpdateIntrusionMark(); }
	void Frame() override;

protected:
	virtual void UpdateIntrusionMark();
	/// How many characters of a raider's name there is room for.
	virtual size_t LongestName() const { return std::string::npos; }

private:
	static void OnClickIntrusionMark(int index);
	static void WipeOffMark(int index, int64_t start);
	static void Rescore();

	float updateTimer = 0;
};

/// The same on the museum's map, at the doors of its showroom.
class MuseumShowroomController : public IntrusionMarks {
protected:
	void UpdateIntrusionMark() override;
	size_t LongestName() const override { return 9; }
};

}
