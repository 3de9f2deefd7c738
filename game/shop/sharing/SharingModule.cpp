/*
 * Makes the pictures that are shared: a page's image with the store's QR code blended in, or a QR
 * code drawn from an address. Finished pictures pass through Written, which stores them as PNG
 * files in the share folder, and FileOf gives the name under which the sharing code looks for a
 * page's image.
 */
#include "game/shop/sharing/SharingModule.h"

#include "engine/draw/Pictures.h"
#include "engine/draw/Texture.h"
#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/app/Util.h"
#include "game/save/files/GameFilePath.h"

#include <cmath>
#include <qrencode.h>

using Picture = SharingModule::Picture;

namespace {

constexpr int Margin = 30, CodeSize = 150; ///< pixels
constexpr Pixel White{255, 255, 255, 255};

struct Store {
	const char *picture, *page;
};

// Any other platform, including an unknown one, gets the common code and page.
Store StoreOf(const std::string &Platform) {
	if (Platform == "HUAWEI") return {"QRCode/HWQRCode", "/user/downloadAppHW"};
	if (Platform == "VIVO") return {"QRCode/VVQRCode", "/user/downloadAppVIVO"};
	return {"QRCode/NormalQRCode", "/user/downloadAppCommon"};
}

Picture CodeOfPage(const std::string &Platform, int width, int height, Color color) {
	std::vector<bool> matrix;
	std::string address = BuildSettings::Get("GameServiceAddress") + StoreOf(Platform).page;
	return SharingModule::GenerateQRCode(address, width, height, color, matrix);
}

Picture CodeOf(const std::string &Platform) { return Pictures::Get(StoreOf(Platform).picture)->texture; }

// Hands the picture back even when the folder cannot be made, so a returned picture does not prove
// that a file exists. An empty picture writes nothing.
Picture Written(Picture picture, const std::string &file) {
	if (picture && Files::MakeFolder(Files::FolderOf(file))) Files::Write(file, picture->Png());
	return picture;
}

// Moves each channel towards the upper pixel by its alpha: 100 under 200 with alpha 51 gives 100 +
// 100 * 51 / 255 = 120. The alpha channel is mixed in the same way.
Pixel Blend(Pixel under, Pixel over) {
	auto mix = [&](uint8_t q, uint8_t p) { return uint8_t(std::lround(q + (p - q) * over.a / 255.0)); };
	return {mix(under.r, over.r), mix(under.g, over.g), mix(under.b, over.b), mix(under.a, over.a)};
}

/// With whole pixels to a module, and at least one module of quiet around it. Empty when that does not fit.
std::vector<bool> Encode(const std::string &content, int width, int height) {
	// Version 0 lets the library choose the smallest size that holds the content. Level H is the
	// strongest error correction, which the icon laid over the middle depends on.
	std::unique_ptr<QRcode, void (*)(QRcode *)> code(QRcode_encodeString8bit(content.c_str(), 0, QR_ECLEVEL_H),
	                                                 QRcode_free);
	// The 2 is the quiet module on either side. A code 33 modules wide in 150 pixels gets 150 / 35
	// = 4 pixels a module, so 132 in all, with 9 left on each side.
	int scale = code ? std::min(width, height) / (code->width + 2) : 0;
	if (scale < 1) return {};
	int side = code->width * scale, left = (width - side) / 2, top = (height - side) / 2;
	std::vector<bool> matrix(size_t(width) * height);
	// Each module becomes a square of scale by scale pixels. The lowest bit of the library's byte
	// says whether the module is dark; the other bits carry its own notes.
	for (int y = 0; y < side; y++)
		for (int x = 0; x < side; x++)
			matrix[size_t(top + y) * width + left + x] = code->data[y / scale * code->width + x / scale] & 1;
	return matrix;
}

} // namespace

std::string SharingModule::FileOf(const std::string &name) {
	return GameFilePath::GetShareImagePath() + "/Share_" + name + ".png";
}

void SharingModule::CreateShareImage(const std::string &Platform, const std::string &name) {
	// An existing file is kept as it is, whatever the platform. Otherwise a copy is drawn on, so
	// that the loaded picture stays without a code.
	if (!Files::Exists(FileOf(name)))
		PasteQRCode(Pictures::Get("ShareImage/" + name)->texture->Copy(), *CodeOf(Platform), name);
}

Picture SharingModule::CreateShareImage(Picture texture2D, const std::string &Platform, const std::string &name) {
	if (!texture2D) return {};
	Picture code = CodeOf(Platform);
	// Puts the code at the far end of the width: an image of 720 and a code of 150 give x = 720 -
	// 150 - 30 = 540. The caller's own texture is drawn on, not a copy.
	return Written(AddWatermark(texture2D, *code, texture2D->Width() - code->Width() - Margin, Margin), FileOf(name));
}

Picture SharingModule::PasteQRCode(Picture BGTexture, const Texture &QRCodeTexture, const std::string &name) {
	return Written(AddWatermark(std::move(BGTexture), QRCodeTexture, Margin, Margin), FileOf(name));
}

// Changes the background itself and returns it. An empty one ends the loop at once and comes back
// empty.
Picture SharingModule::AddWatermark(Picture background, const Texture &watermark, int foffsetX, int offsetY) {
	for (int y = 0; background && y < watermark.Height(); y++)
		for (int x = 0; x < watermark.Width(); x++)
			background->Put(foffsetX + x, offsetY + y,
			                Blend(background->Get(foffsetX + x, offsetY + y), watermark.Get(x, y)));
	return background;
}

Picture SharingModule::GetPicture(const std::string &path) {
	return Texture::FromPicture(Files::Read(path).value_or(""));
}

void SharingModule::SaveToPhoto(const std::string &path) { Util::Communication("SaveToPhoto", path); }

Picture SharingModule::GenerateQRCode(const std::string &Platform, Color color, const std::string &Name) {
	return GenerateQRCode(Platform, CodeSize, CodeSize, color, Name);
}

Picture SharingModule::GenerateQRCode(const std::string &Platform, int width, int height, Color color,
                                      const std::string &Name) {
	// Named without the Share_ prefix, so these files are not the ones FileOf points to.
	return Written(CodeOfPage(Platform, width, height, color), GameFilePath::GetShareImagePath() + "/" + Name + ".png");
}

Picture SharingModule::GenerateQRCode(const std::string &content, int width, int height, Color color,
                                      std::vector<bool> &bitMatrix) {
	// The matrix is also the caller's result. When the content does not fit, it is left empty and
	// no picture is made.
	bitMatrix = Encode(content, width, height);
	if (bitMatrix.empty()) return {};
	Bitmap modules(width, height, White);
	for (size_t i = 0; i < bitMatrix.size(); i++)
		if (bitMatrix[i]) modules.pixels[i] = ToPixel(color);
	auto code = std::make_shared<Texture>(std::move(modules));
	const Texture &icon = *Pictures::Get("ShareImage/app_icon")->texture;
	// The icon is centred and replaces the pixels without blending. It covers modules only in the
	// picture; the matrix still has them.
	for (int y = 0; y < icon.Height(); y++)
		for (int x = 0; x < icon.Width(); x++)
			code->Put(width / 2 - icon.Width() / 2 + x, height / 2 - icon.Height() / 2 + y, icon.Get(x, y));
	return code;
}
