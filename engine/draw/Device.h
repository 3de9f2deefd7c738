#pragma once

#include "engine/draw/Bitmap.h"

struct SDL_Rect;
struct SDL_Renderer;
struct SDL_Texture;

/// The renderer behind the window or the picture in memory. Only the drawing code itself includes this.
namespace Device {

/// None while no window is open.
SDL_Renderer *Renderer();
/// Differs for every renderer of this run; textures of an earlier one are gone together with it.
int Number();
/// Counts the frames drawn in this run.
int Frame();
/// The software renderer draws whole pixels and knows no blend modes of our own.
bool Software();
/// A texture of that size that can be written in parts, drawn with its opacity; none when the renderer refuses.
SDL_Texture *MakeTexture(int width, int height);
void Write(SDL_Texture *texture, const Bitmap &bitmap, int x = 0, int y = 0);
/// A picture without a clear pixel need not be mixed with what lies below it, which is most of the work where there is
/// no graphics card. Before it is drawn, Blend says whether it is to be half clear this time.
void SetSolid(SDL_Texture *texture, bool isSolid);
void Blend(SDL_Texture *texture, bool isClear);
/// A piece of a picture, kept as large as it appears. Stretching is nearly all the work of a frame where there is no
/// graphics card, so a large picture without a clear pixel gets one when it keeps its size. And one that is cut off
/// always does: SDL would stretch only what is left of it, which moves it by a pixel. None where neither helps.
SDL_Texture *Fitted(SDL_Texture *texture, const SDL_Rect &piece, const SDL_Rect &place);
/// What was drawn on the present target, which has that size.
Bitmap ReadTarget(int width, int height);
void Free(SDL_Texture *texture, int deviceNumber);

} // namespace Device
