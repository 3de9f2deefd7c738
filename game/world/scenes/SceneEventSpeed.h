#pragma once

#include "engine/base/Geometry.h"

struct Sprite;

/// How fast fights and gathering may be shown. The player unlocks one speed after the other, for each row of
/// speed_ratio_def, and chooses among them on the screens.
class SceneEventSpeed {
public:
	/// What unlocks a speed.
	enum Unlock { ByAnything, ByMainTask, ByChapter, ByBoss, ByTowerLayer, ByScene, ByTalent };

	/// Looks for speeds that have been unlocked in that way.
	static void UpdateSpeed(int type);
	static bool IsUnlock(int type, int para);
	/// The factor that the player has chosen; 1 at normal speed.
	static float GetSpeedPara(int EventType);
	/// How the speed button looks: 1 locked, 2 faster than normal.
	static Color GetSpeedStateColor(int state);
	static const Sprite *GetSpeedStateSprite(int state);
};
