#include "engine/draw/Font.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

#include <SDL_ttf.h>

#include <cstring>
#include <map>
#include <memory>
#include <unordered_map>

namespace {

/// Letters are measured at this size, so that a text breaks the same way at every screen size.
constexpr int MeasuredAt = 64;
/// The emoji font holds pictures of one size only.
constexpr int EmojiSize = 109;
constexpr char32_t Joiner = 0x200D, TextLook = 0xFE0E, ColorLook = 0xFE0F, Keycap = 0x20E3;
constexpr uint32_t FirstEmoji = 0x110000; ///< shapes from here on are emoji, smaller ones single codes

/// An open font file; without one, letters are drawn as boxes.
class Face {
public:
	explicit Face(std::string file) : file(std::move(file)) {
		if (!TTF_WasInit()) TTF_Init();
		font = TTF_OpenFont(this->file.c_str(), MeasuredAt);
		if (!font) ReportError("Font " + this->file + ": " + TTF_GetError());
		else TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
	}
	~Face() {
		if (font) TTF_CloseFont(font);
	}
	Face(const Face &) = delete;
	Face &operator=(const Face &) = delete;

	TTF_Font *At(int pixels, int outline = 0) {
		if (!font) return nullptr;
		if (size != pixels) TTF_SetFontSize(font, size = pixels);
		if (width != outline) TTF_SetFontOutline(font, width = outline);
		return font;
	}
	bool Has(char32_t code) const { return font && TTF_GlyphIsProvided32(font, code); }

private:
	std::string file;
	TTF_Font *font = nullptr;
	int size = MeasuredAt, width = 0;
};

} // namespace

struct Font {
	explicit Font(const std::string &file) : face(file) {}
	mutable Face face;
	mutable std::unordered_map<uint32_t, float> advances;
	mutable std::unordered_map<char32_t, bool> provided;

	bool Has(char32_t code) const {
		auto [entry, isNew] = provided.try_emplace(code);
		if (isNew) entry->second = face.Has(code);
		return entry->second;
	}
};

namespace {

struct Library {
	std::map<std::string, std::unique_ptr<Font>, std::less<>> fonts;
	std::unique_ptr<Face> emoji;
	std::vector<std::string> emojiShapes; ///< the texts behind the shapes from FirstEmoji on
	std::unordered_map<std::string, uint32_t> emojiNumbers;

	Face &Emoji() {
		if (!emoji) emoji = std::make_unique<Face>(Paths::Packaged() + "/fonts/emoji.ttf");
		return *emoji;
	}
	uint32_t EmojiShape(std::string_view text) {
		auto [entry, isNew] = emojiNumbers.try_emplace(std::string(text), FirstEmoji + uint32_t(emojiShapes.size()));
		if (isNew) emojiShapes.emplace_back(text);
		return entry->second;
	}
};
Global<Library> library;

/// The code that begins at `at`, which moves behind it. A damaged byte reads as the replacement character.
char32_t NextCode(std::string_view text, size_t &at) {
	auto first = uint8_t(text[at++]);
	if (first < 0x80) return first;
	int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : -1;
	if (more < 0 || first >= 0xF8 || at + more > text.size()) return 0xFFFD;
	char32_t code = first & (0x3F >> more);
	for (int i = 0; i < more; i++) {
		auto next = uint8_t(text[at + i]);
		if ((next & 0xC0) != 0x80) return 0xFFFD;
		code = code << 6 | (next & 0x3F);
	}
	at += more;
	return code;
}
char32_t PeekCode(std::string_view text, size_t at) { return at < text.size() ? NextCode(text, at) : 0; }

bool IsRegion(char32_t code) { return code >= 0x1F1E6 && code <= 0x1F1FF; }
bool IsSkin(char32_t code) { return code >= 0x1F3FB && code <= 0x1F3FF; }
bool IsTag(char32_t code) { return code >= 0xE0020 && code <= 0xE007F; }

/// Behind the emoji that begins at `at`, with everything that is joined to it.
size_t EmojiEnd(std::string_view text, size_t at) {
	char32_t first = NextCode(text, at);
	if (IsRegion(first) && IsRegion(PeekCode(text, at))) {
		NextCode(text, at);
		return at;
	}
	while (at < text.size()) {
		size_t next = at;
		char32_t code = NextCode(text, next);
		if (code == Joiner && next < text.size()) NextCode(text, next);
		else if (code != ColorLook && code != Keycap && !IsSkin(code) && !IsTag(code)) break;
		at = next;
	}
	return at;
}

Glyph FromSurface(SDL_Surface *drawn, int left, int top) {
	Glyph glyph;
	if (!drawn) return glyph;
	SDL_Surface *surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
	SDL_FreeSurface(drawn);
	if (!surface) return glyph;
	glyph.bitmap = Bitmap(surface->w, surface->h);
	for (int y = 0; y < surface->h; y++)
		std::memcpy(&glyph.bitmap.At(0, y), static_cast<char *>(surface->pixels) + size_t(y) * surface->pitch,
			size_t(surface->w) * 4);
	SDL_FreeSurface(surface);
	glyph.left = left;
	glyph.top = top;
	return glyph;
}

/// What stands for a character that no font has.
Glyph EmptyBox(int pixels) {
	int width = std::max(3, pixels / 2), height = std::max(4, pixels * 3 / 4);
	Glyph glyph{Bitmap(width, height, {255, 255, 255, 255}), 1, height};
	for (int y = 1; y < height - 1; y++)
		for (int x = 1; x < width - 1; x++) glyph.bitmap.At(x, y) = {255, 255, 255, 0};
	return glyph;
}

} // namespace

const Font *Fonts::Get(std::string_view path) {
	auto found = library->fonts.find(path);
	if (found != library->fonts.end()) return found->second.get();
	std::string file = Paths::Packaged() + "/fonts/" + Files::NameOf(std::string(path)) + ".ttc";
	if (!Files::Exists(file) && path != "Font/fzcy") {
		ReportOnce("No font " + file);
		return Standard();
	}
	return (library->fonts[std::string(path)] = std::make_unique<Font>(file)).get();
}

const Font *Fonts::Standard() { return Get("Font/fzcy"); }

Character ReadCharacter(const Font &font, std::string_view text, size_t at) {
	if (at >= text.size()) return {0, 0, false, text.size()};
	size_t end = at;
	char32_t code = NextCode(text, end), next = PeekCode(text, end);
	if (code < 0x2000 && next != ColorLook && next != Keycap) return {code, code, false, end};
	bool colored = next == ColorLook || next == Keycap || IsRegion(code) || (next != TextLook && !font.Has(code));
	if (colored && library->Emoji().Has(code)) {
		end = EmojiEnd(text, at);
		return {code, library->EmojiShape(text.substr(at, end - at)), true, end};
	}
	if (next == TextLook || next == ColorLook) NextCode(text, end);
	return {code, code, false, end};
}

float Advance(const Font &font, uint32_t shape) {
	auto [entry, isNew] = font.advances.try_emplace(shape, 1.0f);
	if (!isNew) return entry->second;
	int advance = 0, height;
	if (shape >= FirstEmoji) {
		TTF_Font *emoji = library->Emoji().At(EmojiSize);
		if (emoji && TTF_SizeUTF8(emoji, library->emojiShapes[shape - FirstEmoji].c_str(), &advance, &height) == 0)
			entry->second = float(advance) / EmojiSize;
	} else if (TTF_Font *face = font.face.At(MeasuredAt); face && font.Has(shape)) {
		if (TTF_GlyphMetrics32(face, shape, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
			entry->second = float(advance) / MeasuredAt;
	} else if (shape < 0x2E80) entry->second = 0.6f;
	return entry->second;
}

Glyph DrawGlyph(const Font &font, uint32_t shape, int pixels, int outline) {
	pixels = std::clamp(pixels, 1, 512);
	SDL_Color white{255, 255, 255, 255};
	if (shape >= FirstEmoji) {
		TTF_Font *emoji = library->Emoji().At(EmojiSize);
		if (!emoji || outline) return {};
		const std::string &text = library->emojiShapes[shape - FirstEmoji];
		Glyph glyph = FromSurface(TTF_RenderUTF8_Blended(emoji, text.c_str(), white), 0, 0);
		float scale = float(pixels) / EmojiSize;
		glyph.top = int(std::lround(TTF_FontAscent(emoji) * scale));
		glyph.bitmap = glyph.bitmap.Scaled(
			int(std::lround(glyph.bitmap.width * scale)), int(std::lround(glyph.bitmap.height * scale)));
		return glyph;
	}
	if (!font.Has(shape)) return outline ? Glyph{} : EmptyBox(pixels);
	TTF_Font *face = font.face.At(pixels, outline);
	int left = 0;
	if (!face || TTF_GlyphMetrics32(face, shape, &left, nullptr, nullptr, nullptr, nullptr) != 0) return {};
	// The surface is as high as a line and begins at the pen, or at the shape where that reaches further left.
	return FromSurface(TTF_RenderGlyph32_Blended(face, shape, white), std::min(left, 0) - outline,
		TTF_FontAscent(face) - outline);
}
