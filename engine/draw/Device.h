#pragma once

#include "engine/draw/Bitmap.h"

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
/// Stretching a large picture is nearly all the work of a frame where there is no graphics card. So one without a clear
/// pixel that keeps its size is kept as large as it appears. Gives the picture itself where that does not help.
SDL_Texture *Fitted(SDL_Texture *texture, int width, int height);
/// What was drawn on the present target, which has that size.
Bitmap ReadTarget(int width, int height);
void Free(SDL_Texture *texture, int deviceNumber);

} // namespace Device
