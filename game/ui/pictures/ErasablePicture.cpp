/*
 * Gives the node's image a texture that can be wiped, turns places in the scene into its pixels,
 * and clears squares of them. Prepare must have succeeded before the other two, which use
 * texRender without a check.
 */
#include "game/ui/pictures/ErasablePicture.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

bool ErasablePicture::Prepare() {
	auto image = node->Find<Image>("");
	if (texRender || !image->sprite || !image->sprite->texture) return texRender != nullptr;
	Vec2 size = image->sprite->Size();
	// A scaled copy, so wiping leaves the sprite's own texture whole.
	texRender = std::make_shared<Texture>(image->sprite->texture->Pixels().Scaled(int(size.x), int(size.y)));
	if (!image->material) image->material = std::make_shared<Material>();
	image->material->values["_RendTex"] = texRender;
	return true;
}

PicturePoint ErasablePicture::ToPicture(Vec3 world) const {
	Rect box = node->Box();
	int width = texRender->Width(), height = texRender->Height();
	Vec2 place = node->ToWorld().Inverse().Apply(world) - box.Center();
	// From the middle of the box to pixels counted from a corner: in a box 400 wide with 200
	// pixels, a place 100 right of the middle gives 100 * 200 / 400 + 100 = 150.
	return {int(place.x * float(width) / box.w) + width / 2, int(place.y * float(height) / box.h) + height / 2};
}

int ErasablePicture::Clear(PicturePoint middle, int halfSide) {
	int cleared = 0;
	for (int x = middle.X - halfSide; x < middle.X + halfSide; x++)
		for (int y = middle.Y - halfSide; y < middle.Y + halfSide; y++) {
			Pixel pixel = texRender->Get(x, y);
			if (pixel.a == 0) continue;
			pixel.a = 0;
			texRender->Put(x, y, pixel);
			cleared++;
		}
	return cleared;
}
