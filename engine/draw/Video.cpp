/*
 * Keeps one window, or a software renderer in memory in its place, and carries drawing to it and
 * input from it. Open fills the shared `screen`, on which the other functions work until Close or
 * a lost display empties it. Show first has the caller's drawing noted as strokes, compares these
 * with the last frame, and draws again just the parts that differ. TakeEvents turns SDL's queue
 * into events whose points count pixels from the lower left. A device number tells whether a
 * texture still belongs to the present renderer.
 */
#include "engine/draw/Video.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/draw/Device.h"
#include "engine/draw/LargePages.h"
#include "engine/draw/LostDisplay.h"
#include "engine/draw/Pictures.h"
#include "engine/files/Files.h"

#include <SDL.h>

#include <map>

namespace {

/// Never reset: it tells textures of a renderer that is gone from those of the present one.
int deviceNumber = 0;
// Goes up in Show once a frame has been presented, so a call that finds nothing changed leaves it
// as it is. The ages of fitted copies are measured by it.
int frame = 0;

/// Pictures that were not drawn for so many frames give their memory back: about 20 seconds.
constexpr int TrimEvery = 1200;

constexpr int UsualWidth = 1280, UsualHeight = 960, LeastWidth = 480, LeastHeight = 360;
constexpr const char *WholeScreen = "whole screen";

/// A piece of a picture as large as it appears.
struct Fit {
	// The part of the source texture. Together with the size it identifies an entry, so the same
	// piece can have several entries while its size changes.
	SDL_Rect piece;
	int width, height;
	SDL_Texture *copy = nullptr; ///< from the second time on that this size is wanted, or at once
	int drawn = 0;               ///< in which frame
};

// Owns the window, the renderer and what was made with them. A window and a surface are
// alternatives: with a window `surface` is null, and headless `window` is null, which much of the
// code below uses to tell the two apart.
struct Screen {
	SDL_Window *window = nullptr;
	SDL_Renderer *renderer = nullptr;
	SDL_Surface *surface = nullptr; ///< what the software renderer is made for
	int width = 0, height = 0;
	float density = 1; ///< pixels to one unit of the window's own coordinates
	// SDL's ids can be any number; this gives each finger that is down a small one, until it is
	// lifted.
	std::map<SDL_FingerID, int> fingers;
	std::string memory;
	// The strokes of the last frame, against which Show compares the next. Once forgotten, the
	// next frame is drawn whole.
	FrameMemory shown;
	bool hasCard = false; ///< a graphics card draws
	bool isLost = false;  ///< the display has gone away, and nobody has been told yet
	std::map<SDL_Texture *, std::vector<Fit>> fits;
	// Has to move with each copy made or destroyed, as Fitted decides by it when to clear out.
	int64_t fitted = 0; ///< pixels of their copies
	/// What the window shows. With a graphics card its own picture is gone once it has been shown.
	SDL_Texture *picture = nullptr;

	Screen() = default;
	Screen(const Screen &) = delete;
	Screen &operator=(const Screen &) = delete;
	~Screen() { Close(); }

	// Textures go before the renderer that made them, and the renderer before its surface or
	// window. The size is remembered while the window still exists. It can be called when nothing
	// or only a part was set up, as after a failed Open.
	void Close() {
		DropPicture();
		while (!fits.empty()) DropFits(fits.begin()->first);
		if (renderer) {
			SDL_DestroyRenderer(renderer);
			// From here on Device::Free ignores textures that carry the old number, since SDL
			// destroyed them together with their renderer.
			deviceNumber++;
		}
		if (surface) SDL_FreeSurface(surface);
		if (window) {
			Remember();
			SDL_DestroyWindow(window);
			SDL_QuitSubSystem(SDL_INIT_VIDEO);
		}
		renderer = nullptr, surface = nullptr, window = nullptr;
		fingers.clear();
	}

	/// Nothing of it can be given back any more.
	void Lose() {
		// The pointers are dropped without being destroyed, and the new device number keeps
		// textures from being freed later. `isLost` stays set until TakeEvents turns it into one
		// Quit.
		Remember();
		window = nullptr, renderer = nullptr, picture = nullptr;
		fits.clear();
		deviceNumber++;
		isLost = true;
	}

	void DropPicture() {
		if (picture) SDL_DestroyTexture(picture);
		picture = nullptr;
		// A picture made afresh holds nothing of the last frame, so drawing only the changes into
		// it would leave the rest undefined.
		shown.Forget();
	}

	// Removes the entries that `which` picks, destroys their copies and takes their pixels off
	// `fitted`. Entries that never got a copy were not counted, and so nothing is subtracted for
	// them.
	void DropFits(std::vector<Fit> &all, auto which) {
		std::erase_if(all, [&](Fit &fit) {
			if (!which(fit)) return false;
			if (fit.copy) SDL_DestroyTexture(fit.copy), fitted -= int64_t(fit.width) * fit.height;
			return true;
		});
	}
	void DropFits(SDL_Texture *texture) {
		// The entry is taken out of the map first, so the texture's address leaves no trace there.
		// A texture made later at the same address can't inherit old copies.
		if (auto all = fits.extract(texture)) DropFits(all.mapped(), [](const Fit &) { return true; });
	}

	/// None when the renderer cannot keep one.
	SDL_Texture *Kept() {
		if (picture) return picture;
		picture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
		// The picture covers the whole window, so it is copied over it without mixing.
		if (picture) SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_NONE);
		return picture;
	}

	void Remember() {
		if (memory.empty()) return;
		int w = 0, h = 0;
		SDL_GetWindowSize(window, &w, &h);
		bool isWhole = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
		// Written in the window's own units, not in pixels, as FirstSize hands them back to
		// SDL_CreateWindow. A window of 1280 by 960 gives "1280x960"; a maximized one gives the
		// words that Open looks for.
		Files::Write(memory, isWhole ? WholeScreen : AsText(w) + "x" + AsText(h));
	}

	void Measure() {
		if (!window) return;
		int units = 1;
		SDL_GetWindowSize(window, &units, nullptr);
		SDL_GetRendererOutputSize(renderer, &width, &height);
		// A window 1280 units wide with an output of 2560 pixels has a density of 2. The lower
		// bound of 1 keeps a width of zero from dividing.
		density = float(width) / float(std::max(1, units));
		DropPicture();
	}
};
Global<Screen> screen;

bool Fail(const std::string &what) {
	// SDL's error is read before Close, whose own SDL calls could replace it. The result is always
	// false, so that Open can return it directly.
	ReportError(what + ": " + SDL_GetError());
	screen->Close();
	return false;
}

// Keys are told by what they mean in the player's layout, not by where they lie. For None,
// TakeEvents sends no key event; letters that are typed arrive separately as text.
KeyCode ToKey(SDL_Keycode key) {
	switch (key) {
	case SDLK_ESCAPE:
	case SDLK_AC_BACK: return KeyCode::Back;
	case SDLK_RETURN:
	case SDLK_KP_ENTER: return KeyCode::Enter;
	case SDLK_BACKSPACE: return KeyCode::Backspace;
	case SDLK_DELETE: return KeyCode::Delete;
	case SDLK_LEFT: return KeyCode::Left;
	case SDLK_RIGHT: return KeyCode::Right;
	case SDLK_UP: return KeyCode::Up;
	case SDLK_DOWN: return KeyCode::Down;
	case SDLK_a: return KeyCode::A;
	case SDLK_b: return KeyCode::B;
	case SDLK_e: return KeyCode::E;
	case SDLK_j: return KeyCode::J;
	case SDLK_l: return KeyCode::L;
	case SDLK_q: return KeyCode::Q;
	case SDLK_r: return KeyCode::R;
	case SDLK_u: return KeyCode::U;
	case SDLK_w: return KeyCode::W;
	default: return KeyCode::None;
	}
}

// SDL counts window units from the top, the program pixels from the bottom. With a density of 2
// and a height of 1920, the point (50, 100) becomes (100, 1720).
Vec2 ToPoint(float x, float y) { return {x * screen->density, screen->height - y * screen->density}; }

/// Ctrl+V, or its like, while somebody types.
bool IsPasting(const SDL_KeyboardEvent &key) {
	return key.type == SDL_KEYDOWN && key.keysym.sym == SDLK_v && (key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) &&
	       SDL_IsTextInputActive();
}

std::string CopiedText() {
	// SDL hands over a copy that the caller must free; it is taken into a string first.
	char *copied = SDL_GetClipboardText();
	std::string text = copied ? copied : "";
	SDL_free(copied);
	return text;
}

/// Fingers are counted from 0 in the order in which they came down.
int FingerNumber(SDL_FingerID id, bool down) {
	auto &fingers = screen->fingers;
	if (auto found = fingers.find(id); found != fingers.end()) return found->second;
	if (!down) return -1;
	// The lowest number that is free is taken. With 0 and 1 down, lifting 0 leaves 1 as it is, and
	// the next finger becomes 0 again. A move or release of an unknown finger gives -1 and is
	// dropped by AddFinger.
	int number = 0;
	while (std::any_of(fingers.begin(), fingers.end(), [&](auto &entry) { return entry.second == number; })) number++;
	return fingers[id] = number;
}

void AddFinger(std::vector<Video::Event> &events, const SDL_TouchFingerEvent &touch) {
	using Kind = Video::Event::Kind;
	int finger = FingerNumber(touch.fingerId, touch.type == SDL_FINGERDOWN);
	if (finger < 0) return;
	Kind kind = touch.type == SDL_FINGERDOWN ? Kind::Press : touch.type == SDL_FINGERUP ? Kind::Release : Kind::Move;
	// SDL gives touches as fractions of the window from 0 to 1, so the size in pixels is enough
	// and the density plays no part.
	events.push_back({kind, finger, {touch.x * screen->width, screen->height * (1 - touch.y)}});
	// Only after the event has its number may the finger be forgotten, which frees the number for
	// another.
	if (kind == Kind::Release) screen->fingers.erase(touch.fingerId);
}

void AddWindowEvent(std::vector<Video::Event> &events, const SDL_WindowEvent &event) {
	using Kind = Video::Event::Kind;
	switch (event.event) {
	case SDL_WINDOWEVENT_SIZE_CHANGED:
		// The new size has to be known before the event is handed on, as whoever gets it may ask
		// for Video::Size.
		screen->Measure();
		events.push_back({Kind::Resized});
		break;
	case SDL_WINDOWEVENT_EXPOSED: screen->shown.Forget(); break;
	case SDL_WINDOWEVENT_MINIMIZED: events.push_back({Kind::Pause}); break;
	case SDL_WINDOWEVENT_RESTORED: events.push_back({Kind::Resume}); break;
	}
}

} // namespace

SDL_Renderer *Device::Renderer() { return screen->renderer; }
int Device::Number() { return deviceNumber; }
int Device::Frame() { return frame; }
bool Device::Software() { return screen->surface != nullptr; }

SDL_Texture *Device::MakeTexture(int width, int height) {
	if (!screen->renderer) return nullptr;
	SDL_Texture *texture =
	    SDL_CreateTexture(screen->renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
	if (!texture) {
		ReportOnce(std::string("A picture can't be drawn: ") + SDL_GetError());
		return nullptr;
	}
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
	SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
	return texture;
}

void Device::Write(SDL_Texture *texture, const Bitmap &bitmap, int x, int y) {
	// Copies made in other sizes would go on showing the old pixels.
	screen->DropFits(texture);
	SDL_Rect part{x, y, bitmap.width, bitmap.height};
	SDL_UpdateTexture(texture, &part, bitmap.pixels.data(), bitmap.width * 4);
}

void Device::SetSolid(SDL_Texture *texture, bool isSolid) {
	// The texture's user data serves as a mark: not null means solid. Blend and MakeFit read it,
	// so it can't be used for anything else.
	SDL_SetTextureUserData(texture, isSolid ? texture : nullptr);
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
}

// A solid texture covers what is under it, so mixing can be left out unless `isClear` asks for it.
// Others keep the blending they were given.
void Device::Blend(SDL_Texture *texture, bool isClear) {
	if (texture && SDL_GetTextureUserData(texture))
		SDL_SetTextureBlendMode(texture, isClear ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE);
}

/// Draws it once in that size, aside.
static SDL_Texture *MakeFit(SDL_Texture *texture, const Fit &fit) {
	SDL_Renderer *renderer = screen->renderer;
	bool isSolid = SDL_GetTextureUserData(texture);
	// A solid one is ready for the window. Others keep their format, as colours are mixed a little differently from each.
	SDL_Texture *copy = SDL_CreateTexture(renderer, isSolid ? SDL_PIXELFORMAT_ARGB8888 : SDL_PIXELFORMAT_RGBA32,
	                                      SDL_TEXTUREACCESS_TARGET, fit.width, fit.height);
	if (!copy) return nullptr;
	// Changing the target can change the clip as well. Both are read here and put back at the end,
	// as this happens in the middle of somebody's drawing.
	SDL_Texture *before = SDL_GetRenderTarget(renderer);
	SDL_Rect clip;
	SDL_RenderGetClipRect(renderer, &clip);
	bool isClipped = SDL_RenderIsClipEnabled(renderer);
	SDL_SetRenderTarget(renderer, copy);
	// Tint and opacity of the last drawing must not get into the copy, and without blending its
	// undefined first content is replaced. The texture is left untinted and opaque, so a caller
	// sets its own values afterwards.
	SDL_SetTextureColorMod(texture, 255, 255, 255);
	SDL_SetTextureAlphaMod(texture, 255);
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
	SDL_RenderCopy(renderer, texture, &fit.piece, nullptr);
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
	SDL_SetRenderTarget(renderer, before);
	SDL_RenderSetClipRect(renderer, isClipped ? &clip : nullptr);
	Device::SetSolid(copy, isSolid);
	return copy;
}

// True only when the clip cuts away a part of the place. A place wholly inside the clip or wholly
// outside it is not cut.
static bool IsCutOff(const SDL_Rect &place) {
	SDL_Rect clip, left;
	SDL_RenderGetClipRect(screen->renderer, &clip);
	return SDL_RenderIsClipEnabled(screen->renderer) && SDL_IntersectRect(&place, &clip, &left) &&
	       !SDL_RectEquals(&place, &left);
}

// Gives a copy already scaled to the place, or null when the caller should scale the texture
// itself. It serves only windows drawn without a graphics card. A copy is worth having when the
// clip cuts the place, or when a solid picture covers at least a quarter of the window: at 1280 by
// 960 that is 307200 pixels.
SDL_Texture *Device::Fitted(SDL_Texture *texture, const SDL_Rect &piece, const SDL_Rect &place) {
	if (!screen->window || screen->hasCard || (piece.w == place.w && piece.h == place.h)) return nullptr;
	int64_t area = int64_t(screen->width) * screen->height, pixels = int64_t(place.w) * place.h;
	bool isCut = IsCutOff(place);
	if (!isCut && !(SDL_GetTextureUserData(texture) && pixels >= area / 4)) return nullptr;
	std::vector<Fit> &all = screen->fits[texture];
	auto isPiece = [&](const Fit &fit) { return SDL_RectEquals(&fit.piece, &piece); };
	auto found = std::ranges::find_if(
	    all, [&](const Fit &fit) { return isPiece(fit) && fit.width == place.w && fit.height == place.h; });
	bool isNew = found == all.end();
	if (isNew) {
		// While it grows or shrinks, its earlier sizes are of no use.
		screen->DropFits(all, [&](const Fit &fit) { return isPiece(fit) && fit.drawn < frame - 1; });
		found = all.insert(all.end(), {piece, place.w, place.h});
	}
	// Marked before the clearing below, so the entry in use survives it.
	found->drawn = frame;
	// A size wanted for the first time is only noted, as it may be gone by the next frame. A cut
	// one gets its copy at once.
	if (found->copy || (isNew && !isCut)) return found->copy;
	// The pointer is also kept outside the entry, because the clearing below can move the entries
	// and leave `found` invalid.
	SDL_Texture *copy = found->copy = MakeFit(texture, *found);
	if (copy) screen->fitted += pixels;
	constexpr int MostScreens = 4;
	// At 1280 by 960 the limit is 4915200 pixels. Beyond it, copies not drawn in this frame go;
	// those in use stay, even if they alone exceed it.
	if (screen->fitted > MostScreens * area)
		for (auto &[other, fits] : screen->fits)
			screen->DropFits(fits, [](const Fit &fit) { return fit.drawn < frame; });
	return copy;
}

Bitmap Device::ReadTarget(int width, int height) {
	Bitmap bitmap(width, height);
	SDL_RenderReadPixels(screen->renderer, nullptr, SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(), width * 4);
	// Drawing on a clear ground leaves colours multiplied by their opacity.
	for (Pixel &p : bitmap.pixels) {
		// Opacity 0 would divide by zero, and at 255 nothing changes. Otherwise 64 at opacity 128
		// becomes 64 * 255 / 128 = 127. The bound of 255 catches values that rounding left above
		// their opacity.
		if (p.a == 0 || p.a == 255) continue;
		auto whole = [&](uint8_t value) { return uint8_t(std::min(255, value * 255 / p.a)); };
		p = {whole(p.r), whole(p.g), whole(p.b), p.a};
	}
	return bitmap;
}

void Device::Free(SDL_Texture *texture, int number) {
	// `number` is the device under which the texture was made. If it is no longer the present one,
	// the pointer is dead and must not be touched.
	if (!texture || number != deviceNumber) return;
	screen->DropFits(texture);
	SDL_DestroyTexture(texture);
}

/// What the screen has room for beside its own bars and the window's title.
static SDL_Rect RoomForWindow() {
	constexpr int Title = 40, Edge = 4;
	SDL_Rect room;
	if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {0, 0, UsualWidth, UsualHeight};
	// A usable area of 1920 by 1080 leaves 1912 by 1036.
	return {0, 0, room.w - 2 * Edge, room.h - Title - Edge};
}

/// How large the window begins; a size that was asked for is taken as it is.
static SDL_Rect FirstSize(const Video::Options &options, std::string_view left) {
	if (options.width > 0 && options.height > 0) return {0, 0, options.width, options.height};
	auto sides = Split(left, "x");
	auto width = ReadInt(sides.front()), height = ReadInt(sides.back());
	bool isKnown = sides.size() == 2 && width && height;
	SDL_Rect room = RoomForWindow();
	// The room limits the size first and the least size has the last word, so on a tiny screen the
	// window may be larger than its room. A remembered "1600x900" in a room of 1358 by 724 opens
	// at 1358 by 724.
	return {0, 0, std::max(std::min(isKnown ? *width : UsualWidth, room.w), LeastWidth),
	        std::max(std::min(isKnown ? *height : UsualHeight, room.h), LeastHeight)};
}

void Video::Tell(const std::string &title, const std::string &text) {
	if (screen->surface) return Report(Severity::Info, text); // nobody is there to close it
	SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

/// SDL reserves memory as before, only in large pages where it is for a large picture.
static void GiveLargePages() {
	static SDL_malloc_func reserve = nullptr; // never reset, as SDL keeps what it was given
	// Asking SDL a second time would give back `reserveLarge` itself, which would then call itself
	// without end.
	if (reserve) return;
	SDL_calloc_func clear;
	SDL_realloc_func resize;
	SDL_free_func free;
	SDL_GetMemoryFunctions(&reserve, &clear, &resize, &free);
	auto reserveLarge = [](size_t bytes) {
		void *memory = reserve(bytes);
		LargePages::Ask(memory, bytes);
		return memory;
	};
	SDL_SetMemoryFunctions(reserveLarge, clear, resize, free);
}

bool Video::Open(const Options &options) {
	GiveLargePages();
	screen->width = options.width > 0 ? options.width : UsualWidth;
	screen->height = options.height > 0 ? options.height : UsualHeight;
	if (options.headless && screen->surface) return true; // only the size changes, and the textures stay
	screen->Close();
	screen->density = 1;
	if (options.headless) {
		// One pixel is enough: headless pictures are drawn into textures of their own by
		// Video::Picture, and the surface only gives the renderer something to be made for.
		screen->surface = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_ARGB8888);
		if (screen->surface) screen->renderer = SDL_CreateSoftwareRenderer(screen->surface);
		return screen->renderer || Fail("No picture in memory can be had");
	}
	SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is told once, not again as a mouse
	SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
	SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1"); // Chinese is composed in the input method's own window
	SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
	SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
	if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail("No window can be opened");
	// Where there is no screen, a driver that draws for nobody steps in.
	if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen" && !SDL_getenv("SDL_VIDEODRIVER")) {
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
		// Set after SDL was shut down, so that this is the reason Fail reports.
		SDL_SetError("this session has no screen (--headless needs none)");
		return Fail("No window can be opened");
	}
	std::string left = options.memory.empty() ? "" : Files::Read(options.memory).value_or("");
	SDL_Rect size = FirstSize(options, left);
	unsigned flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
	if (left == WholeScreen && options.width == 0) flags |= SDL_WINDOW_MAXIMIZED;
	screen->window =
	    SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.w, size.h, flags);
	if (!screen->window) {
		// Close shuts the video system down only when there is a window, so it has to be done
		// here.
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
		return Fail("No window can be opened");
	}
	screen->memory = options.memory;
	SDL_SetWindowMinimumSize(screen->window, LeastWidth, LeastHeight);
	screen->renderer = SDL_CreateRenderer(screen->window, -1, SDL_RENDERER_PRESENTVSYNC);
	if (!screen->renderer) return Fail("The window can't be drawn");
	LostDisplay::Outlive(screen->window, [] { screen->Lose(); });
	SDL_RendererInfo info{};
	screen->hasCard = SDL_GetRendererInfo(screen->renderer, &info) == 0 && !(info.flags & SDL_RENDERER_SOFTWARE);
	// SDL may start with text entry switched on. TextEntry switches it on when it is wanted, and
	// IsPasting relies on that state.
	SDL_StopTextInput();
	screen->Measure();
	return true;
}

void Video::Close() { screen->Close(); }

bool Video::IsHeadless() { return !screen->window; }

bool Video::IsMinimized() {
	if (!screen->window) return false;
	// Brings the window's flags and the queue up to date without taking events out, so TakeEvents
	// still gets them all. A waiting quit counts as not minimized, so that the caller goes on to
	// notice it.
	SDL_PumpEvents();
	return (SDL_GetWindowFlags(screen->window) & SDL_WINDOW_MINIMIZED) && !SDL_HasEvent(SDL_QUIT);
}

Vec2 Video::Size() { return {float(screen->width), float(screen->height)}; }

void Video::Show(const std::function<void(Painter &)> &draw) {
	if (!screen->window) return;
	std::vector<FrameMemory::Stroke> strokes;
	{
		// This painter notes strokes and puts nothing on the screen. `draw` runs again for every
		// changed part, so it has to draw the same thing each time.
		Painter notes(screen->width, screen->height, strokes);
		draw(notes);
	}
	auto parts = screen->shown.Changes(std::move(strokes), {0, 0, float(screen->width), float(screen->height)});
	if (parts.empty()) return;
	SDL_Renderer *renderer = screen->renderer;
	SDL_Texture *picture = screen->hasCard ? screen->Kept() : nullptr;
	if (picture) SDL_SetRenderTarget(renderer, picture);
	// Without a kept picture, a card's window has nothing to add changes to, and the whole of it
	// is drawn.
	if (!picture && screen->hasCard) parts = {{0, 0, float(screen->width), float(screen->height)}};
	for (const Rect &part : parts) {
		Painter painter(screen->width, screen->height, part);
		// Each part begins black, so that what was there before doesn't show through clear places.
		painter.Plain({}, part, {0, 0, 0, 1});
		draw(painter);
	}
	if (picture) {
		SDL_SetRenderTarget(renderer, nullptr);
		SDL_RenderCopy(renderer, picture, nullptr, nullptr);
	}
	SDL_RenderPresent(renderer);
	if (++frame % TrimEvery == 0) Pictures::Trim(TrimEvery);
}

Bitmap Video::Shown() {
	if (!screen->window) return {};
	// Null stands for the window itself, which is what gets read when no picture is kept.
	SDL_SetRenderTarget(screen->renderer, screen->picture);
	Bitmap shown = Device::ReadTarget(screen->width, screen->height);
	SDL_SetRenderTarget(screen->renderer, nullptr);
	return shown;
}

void Video::Redraw() { screen->shown.Forget(); }

std::shared_ptr<Texture> Video::Picture(Vec2 pixels, const std::function<void(Painter &)> &draw) {
	// Fractions are cut off, so a side below 1 becomes 0 and gives no picture.
	int width = int(pixels.x), height = int(pixels.y);
	SDL_Renderer *renderer = screen->renderer;
	if (!renderer || width <= 0 || height <= 0) return nullptr;
	SDL_Texture *before = SDL_GetRenderTarget(renderer),
	            *target =
	                SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
	if (!target || SDL_SetRenderTarget(renderer, target) != 0) {
		ReportError(std::string("No picture can be drawn: ") + SDL_GetError());
		if (target) SDL_DestroyTexture(target);
		return nullptr;
	}
	// A new target's content is undefined, and the clear ground is what the opacity in the result
	// comes from.
	SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
	SDL_RenderClear(renderer);
	{
		Painter painter(width, height);
		draw(painter);
	}
	Bitmap bitmap = Device::ReadTarget(width, height);
	// The earlier target comes back, so a picture can be made while another is being drawn. The
	// result holds pixels read back and doesn't need the texture destroyed here.
	SDL_SetRenderTarget(renderer, before);
	SDL_DestroyTexture(target);
	return std::make_shared<Texture>(std::move(bitmap));
}

std::vector<Video::Event> Video::TakeEvents() {
	using Kind = Event::Kind;
	std::vector<Event> events;
	// Comes before the check for a window, because a lost display has left none. The exchange
	// makes sure it is told once.
	if (std::exchange(screen->isLost, false)) events.push_back({Kind::Quit});
	if (!screen->window) return events;
	SDL_Event event;
	while (SDL_PollEvent(&event)) switch (event.type) {
		case SDL_RENDER_TARGETS_RESET:
		// The content of render targets may be lost here, so the kept picture is made and drawn
		// anew.
		case SDL_RENDER_DEVICE_RESET: screen->DropPicture(); break;
		case SDL_QUIT: events.push_back({Kind::Quit}); break;
		case SDL_WINDOWEVENT: AddWindowEvent(events, event.window); break;
		case SDL_MOUSEBUTTONDOWN:
		case SDL_MOUSEBUTTONUP:
			// The right button is passed on as a key and then leaves by the check below; the left
			// one acts as finger 0.
			if (event.button.button == SDL_BUTTON_RIGHT)
				events.push_back(
				    {event.type == SDL_MOUSEBUTTONDOWN ? Kind::KeyDown : Kind::KeyUp, 0, {}, KeyCode::SecondButton});
			if (event.button.button != SDL_BUTTON_LEFT) break;
			events.push_back({event.type == SDL_MOUSEBUTTONDOWN ? Kind::Press : Kind::Release, 0,
			                  ToPoint(float(event.button.x), float(event.button.y))});
			break;
		case SDL_MOUSEMOTION:
			events.push_back({Kind::Move, 0, ToPoint(float(event.motion.x), float(event.motion.y))});
			break;
		case SDL_MOUSEWHEEL: events.push_back({Kind::Wheel, 0, {event.wheel.preciseX, event.wheel.preciseY}}); break;
		case SDL_FINGERDOWN:
		case SDL_FINGERUP:
		case SDL_FINGERMOTION: AddFinger(events, event.tfinger); break;
		case SDL_KEYDOWN:
		case SDL_KEYUP:
			if (IsPasting(event.key)) events.push_back({Kind::Typed, 0, {}, KeyCode::None, CopiedText()});
			if (KeyCode key = ToKey(event.key.keysym.sym); key != KeyCode::None)
				events.push_back({event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp, 0, {}, key});
			break;
		case SDL_TEXTINPUT: events.push_back({Kind::Typed, 0, {}, KeyCode::None, event.text.text}); break;
		}
	return events;
}

void Video::TextEntry(bool on, Rect pixels) {
	if (!screen->window) return;
	if (!on) return SDL_StopTextInput();
	// The reverse of ToPoint, for the upper edge: with a height of 1920, a density of 2, y 100 and
	// h 40 it gives (1920 - 100 - 40) / 2 = 890.
	SDL_Rect place{int(pixels.x / screen->density), int((screen->height - pixels.y - pixels.h) / screen->density),
	               int(pixels.w / screen->density), int(pixels.h / screen->density)};
	SDL_SetTextInputRect(&place);
	SDL_StartTextInput();
}
