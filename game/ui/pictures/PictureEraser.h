#pragma once

#include "game/ui/pictures/ErasablePicture.h"

#include <unordered_set>

/// A picture that the player rubs away with a finger. What has been rubbed is kept in the save, so it looks the same
/// when the panel is opened again.
class PictureEraser : public ErasablePicture {
public:
	void FirstFrame() override;
	void Frame() override;

protected:
	/// What the save keeps of the picture.
	struct Record {
		bool &done;
		std::string &progress;             ///< cleared part in percent, as text
		int &clearFromStart;               ///< pixels that the picture does not cover
		std::vector<PicturePoint> &points; ///< where the finger has been, each pixel once
	};
	virtual Record GetRecord() = 0;
	/// Whether a further point may be cleared; `share` of the whole picture is clear already.
	virtual bool MayErase(float share) { return true; }
	virtual void Finished() = 0;

private:
	void Reset();
	void Rub(Vec2 finger);
	void Erase(PicturePoint point);

	std::unordered_set<int64_t> rubbed; ///< the record's points, to look them up
	int TransparentPointNum = 0;        ///< pixels cleared by fingers
	bool twoPoints = false;             ///< the finger has been over the picture
	Vec2 lastPos, penultPos;            ///< of the finger on the screen
};
