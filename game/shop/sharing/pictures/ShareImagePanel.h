#pragma once

#include "game/app/Singleton.h"

struct Sprite;

/// Shows a finished share picture, and has the host put it into the player's album.
class ShareImagePanel : public Singleton_Simple<ShareImagePanel> {
public:
	void Init(std::shared_ptr<const Sprite> picture, std::string file);
	void Created() override;

private:
	std::shared_ptr<const Sprite> sprite;
	std::string filePath;
};
