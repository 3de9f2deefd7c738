#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <string>
#include <vector>

class Texture;

/// Makes the pictures that are shared. Each carries a QR code that leads to the game's page for the player's store.
class SharingModule {
public:
	using Picture = std::shared_ptr<Texture>;

	/// Where the picture of that name lies once it is made.
	static std::string FileOf(const std::string &name);
	/// Makes it of the background of that name, unless it is there already.
	static void CreateShareImage(const std::string &Platform, const std::string &name);
	/// Makes it of that picture, anew, with the code at its lower right. None stays none.
	static Picture CreateShareImage(Picture texture2D, const std::string &Platform, const std::string &name);
	/// The same with the code at the lower left.
	static Picture PasteQRCode(Picture BGTexture, const Texture &QRCodeTexture, const std::string &name);
	/// Blends it in with its lower left corner at that place.
	static Picture AddWatermark(Picture background, const Texture &watermark, int foffsetX, int offsetY);

	/// None when the file holds no picture.
	static Picture GetPicture(const std::string &path);
	static void SaveToPhoto(const std::string &path);

	/// The code of a store's page; it is also written beside the share pictures.
	static Picture GenerateQRCode(const std::string &Platform, Color color, const std::string &Name);
	static Picture GenerateQRCode(const std::string &Platform, int width, int height, Color color,
	                              const std::string &Name);
	/// The code of any text, with the game's icon in its middle; none when the text is too long for that size. The
	/// matrix gets which of its pixels are set, the top row first.
	static Picture GenerateQRCode(const std::string &content, int width, int height, Color color,
	                              std::vector<bool> &bitMatrix);
};
