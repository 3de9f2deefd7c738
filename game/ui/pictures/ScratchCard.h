#pragma once

#include "game/ui/pictures/ErasablePicture.h"

#include <string>
#include <string_view>

/// A picture that others wipe spots from, such as the fog over a map. What has been wiped lies as a small picture of
/// its name in the folder of the slot, and is clear again when the screen is next opened.
class ScratchCard : public ErasablePicture {
public:
	int brush = 60; ///< how far a spot reaches from its middle, in units of the picture; its edge is soft
	FIELDS(brush)

	/// Clears the spot at a place in the scene.
	void Erase(Vec3 world);
	/// Keeps it as it is now, beside the game.
	void Save();

	/// The picture of that name is whole again for this game.
	static void Forget(std::string_view picture);
	/// Where this game keeps it.
	static std::string FileOf(std::string_view picture);

	void FirstFrame() override { Restore(); }

private:
	bool Restore();
	std::string File() const;
	Vec2 ToKept(Vec2 place) const;
	void Lower(int x, int y, uint8_t left);
	uint8_t LeftAt(Vec2 way) const;

	bool isRestored = false;
	Bitmap kept; ///< the small picture
};
