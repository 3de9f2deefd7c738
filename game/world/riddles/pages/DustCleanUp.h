#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

#include <functional>
#include <unordered_set>
#include <vector>

struct PicturePoint;
struct PuzzleProgress;

/// The dirt on a picture. It goes in round spots, under a finger or by knocks, as far as the cleaning has been paid
/// for. The spots are kept in the record, so it looks the same when the player comes back.
class DustCleanUp : public Component {
public:
	enum class ActionType {
		擦拭 = 1, ///< wiped with a finger
		敲击 = 2  ///< knocked off
	};

	/// `portion` is asked to pay for more of the wiping; `finish` is told when the picture is clean.
	void Init(PuzzleProgress &progress, std::function<void()> portion, std::function<void()> finish,
	          ActionType actionType);
	/// Clears spots by chance until as much is clean as was paid for.
	void Knock();

	void Frame() override;

private:
	void Reset();
	/// Calls `clear` for each row of a spot, with the row and the columns from the first to behind the last.
	template<class Clear> void EachRow(PicturePoint middle, Clear clear) const;
	/// False when the spot was there already.
	bool Note(PicturePoint middle);
	void Erase(PicturePoint middle);
	void UpdateProgress(bool isAllPaid);

	void Wipe(Vec2 finger);
	bool WipeAt(PicturePoint point);
	PicturePoint VectorTransfer(Vec2 screen) const;

	PuzzleProgress *scrapeProgress = nullptr;
	std::function<void()> ConsumableMaterialCallback, FinishCallBack;
	ActionType actionType = ActionType::擦拭;

	std::shared_ptr<Texture> texRender; ///< what is left of the dirt, a pixel for each unit of the canvas
	int width = 0, height = 0;
	int TransparentPointNum = 0;       ///< pixels that were dirty and are clean
	std::unordered_set<int64_t> spots; ///< those of the record, to look them up

	bool startDraw = false, twoPoints = false; ///< a finger is down; it has been over the picture
	Vec2 lastPos, penultPos;                   ///< of the finger on the screen
};
