#pragma once

/// One spin of a wheel of fortune whose winning sector lies at the top. Whether it wins is settled before; the pointer
/// slows down so that it stops where it has to.
class TurntableSpin {
public:
	TurntableSpin(int cellNum, bool wins);

	bool Wins() const { return wins; }
	/// Degrees against the clock from the top, from 0 on and below 360.
	float Angle() const { return angle; }
	bool HasStopped() const { return speed <= 0; }
	void Turn(float seconds);

private:
	bool MayStop() const;

	float halfSector;
	bool wins;
	float angle = 0, speed = 1000; ///< degrees a second
};
