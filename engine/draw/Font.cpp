#include "engine/draw/Font.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/MappedFile.h"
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
// One past the last Unicode code, 0x10FFFF, so no number can mean both a code and a text.
constexpr uint32_t FirstJoined = 0x110000; ///< shapes from here on are short texts, smaller ones single codes

/// Characters for which the Chinese font only has blanks.
constexpr std::pair<char32_t, const char *> StandIns[] = {{0x2103, "°C"}, {0x2109, "°F"}, {0x212B, "Å"},
                                                          {0x2164, "V"},  {0x2169, "X"},  {0x223C, "~"}};

/// An open font file; without one, letters are drawn as boxes.
class Face {
public:
	explicit Face(const std::string &path) : file(path) {
		if (!TTF_WasInit()) TTF_Init();
		// Each letter lies elsewhere in the file.
		std::string_view bytes = file.Bytes();
		// SDL_ttf closes the stream itself, but the bytes stay in the mapped file and are read
		// whenever a letter is needed, so `file` has to outlive `font`.
		font = TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), true, MeasuredAt);
		if (!font)
			ReportError("Font " + path + ": " + TTF_GetError());
		else
			TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
	}
	// This body runs before the members are destroyed, so the mapping still stands while the font
	// is closed.
	~Face() {
		if (font) TTF_CloseFont(font);
	}
	// A copy would close the same font twice.
	Face(const Face &) = delete;
	Face &operator=(const Face &) = delete;

	// Hands out the one shared font, switched to this size and outline; the next call may switch
	// it again. Calls that leave out the outline reset it to 0, so an outlined letter drawn before
	// can't widen what is measured.
	TTF_Font *At(int pixels, int outline = 0) {
		if (!font) return nullptr;
		if (size != pixels) TTF_SetFontSize(font, size = pixels);
		if (width != outline) TTF_SetFontOutline(font, width = outline);
		return font;
	}
	bool Has(char32_t code) const { return font && TTF_GlyphIsProvided32(font, code); }

private:
	MappedFile file;
	TTF_Font *font = nullptr;
	int size = MeasuredAt, width = 0;
};

} // namespace

struct Font {
	explicit Font(const std::string &file) : face(file) {}
	mutable Face face;
	mutable std::unordered_map<uint32_t, float> advances;
	mutable std::unordered_map<char32_t, bool> provided;

	// A new code is entered as false and then corrected by the face; from then on the font file
	// isn't asked.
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
	struct Joined {
		std::string text;
		bool emoji;
	};
	std::vector<Joined> joined; ///< the shapes from FirstJoined on
	std::unordered_map<std::string, uint32_t> numbers;

	Face &Emoji() {
		if (!emoji) emoji = std::make_unique<Face>(Paths::Packaged() + "/fonts/emoji.ttf");
		return *emoji;
	}
	// The same text gets the same number again. The first new one is 0x110000, the next 0x110001,
	// so taking FirstJoined off gives the place in `joined`. Texts may be added at its end, but
	// not removed or reordered.
	uint32_t Join(std::string_view text, bool isEmoji) {
		auto [entry, isNew] = numbers.try_emplace(std::string(text), FirstJoined + uint32_t(joined.size()));
		if (isNew) joined.push_back({std::string(text), isEmoji});
		return entry->second;
	}
	// The pointer leads into a vector that Join can move, so it has to be used before the next
	// Join.
	const Joined *Find(uint32_t shape) const { return shape < FirstJoined ? nullptr : &joined[shape - FirstJoined]; }
};
Global<Library> library;

/// The code that begins at `at`, which moves behind it. A damaged byte reads as the replacement character.
char32_t NextCode(std::string_view text, size_t &at) {
	auto byte = [&](size_t i) { return char32_t(uint8_t(text[i])); };
	size_t first = at, size = CharacterSize(text, at);
	// At least one byte further, so that damaged bytes can't hold up a reader.
	at += std::max<size_t>(size, 1);
	switch (size) {
	case 1:
		return byte(first);
	case 2:
		return (byte(first) & 0x1F) << 6 | (byte(first + 1) & 0x3F);
	case 3:
		// E4 B8 AD gives 0x4000 | 0xE00 | 0x2D = 0x4E2D.
		return (byte(first) & 0xF) << 12 | (byte(first + 1) & 0x3F) << 6 | (byte(first + 2) & 0x3F);
	case 4:
		return (byte(first) & 7) << 18 | (byte(first + 1) & 0x3F) << 12 | (byte(first + 2) & 0x3F) << 6 |
		       (byte(first + 3) & 0x3F);
	default:
		return 0xFFFD;
	}
}
char32_t PeekCode(std::string_view text, size_t at) { return at < text.size() ? NextCode(text, at) : 0; }

bool IsRegion(char32_t code) { return code >= 0x1F1E6 && code <= 0x1F1FF; }
bool IsSkin(char32_t code) { return code >= 0x1F3FB && code <= 0x1F3FF; }
bool IsTag(char32_t code) { return code >= 0xE0020 && code <= 0xE007F; }

/// Behind the emoji that begins at `at`, with everything that is joined to it.
size_t EmojiEnd(std::string_view text, size_t at) {
	char32_t first = NextCode(text, at);
	// Two region letters make one flag; of four in a row, the other two are left for the next
	// call.
	if (IsRegion(first) && IsRegion(PeekCode(text, at))) {
		NextCode(text, at);
		return at;
	}
	while (at < text.size()) {
		// `next` looks ahead, and `at` follows once the code is known to belong here. A joiner
		// takes the code behind it along, whatever that is; one at the very end of the text stays
		// outside.
		size_t next = at;
		char32_t code = NextCode(text, next);
		if (code == Joiner && next < text.size())
			NextCode(text, next);
		else if (code != ColorLook && code != Keycap && !IsSkin(code) && !IsTag(code))
			break;
		at = next;
	}
	return at;
}

// Takes over `drawn` and frees it; a failed rendering, which is null, becomes a glyph without
// pixels.
Glyph FromSurface(SDL_Surface *drawn, int left, int top) {
	Glyph glyph;
	if (!drawn) return glyph;
	SDL_Surface *surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0);
	SDL_FreeSurface(drawn);
	if (!surface) return glyph;
	glyph.bitmap = Bitmap(surface->w, surface->h);
	// Row by row, as SDL may pad its rows: the pitch can be more than width × 4.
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
	// At 20 pixels the box is 10 × 15. The least size of 3 × 4 still leaves clear pixels inside
	// the edge.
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
	// The standard font is made even without its file, since sending it to Standard would call Get
	// with the same path without end. Other missing fonts are not stored, so a later call looks
	// for the file again.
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
	// Below 0x2000 the emoji font isn't asked unless the next code calls for it: a plain 1 stays a
	// digit, while a 1 followed by FE0F goes on to the emoji.
	if (code < 0x2000 && next != ColorLook && next != Keycap) return {code, code, false, end};
	// Colour is wanted where the text asks for it, for flags, and where the typeface lacks the
	// letter, unless the text asks for the plain look.
	bool colored = next == ColorLook || next == Keycap || IsRegion(code) || (next != TextLook && !font.Has(code));
	if (colored && library->Emoji().Has(code)) {
		end = EmojiEnd(text, at);
		return {code, library->Join(text.substr(at, end - at), true), true, end};
	}
	// The selector belongs to this character; left in the text, it would be read as one of its
	// own.
	if (next == TextLook || next == ColorLook) NextCode(text, end);
	for (auto [blank, shown] : StandIns)
		if (code == blank) return {code, library->Join(shown, false), false, end};
	return {code, code, false, end};
}

float Advance(const Font &font, uint32_t shape) {
	// The 1 stays where measuring fails or a wide character is missing; missing ones below 0x2E80
	// get 0.6. An advance of 32 measured at 64 is kept as 0.5.
	auto [entry, isNew] = font.advances.try_emplace(shape, 1.0f);
	if (!isNew) return entry->second;
	int advance = 0;
	if (const auto *joined = library->Find(shape)) {
		int size = joined->emoji ? EmojiSize : MeasuredAt;
		TTF_Font *face = joined->emoji ? library->Emoji().At(size) : font.face.At(size);
		if (face && TTF_SizeUTF8(face, joined->text.c_str(), &advance, nullptr) == 0)
			entry->second = float(advance) / size;
	} else if (TTF_Font *face = font.face.At(MeasuredAt); face && font.Has(shape)) {
		if (TTF_GlyphMetrics32(face, shape, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
			entry->second = float(advance) / MeasuredAt;
	} else if (shape < 0x2E80)
		entry->second = 0.6f;
	return entry->second;
}

Glyph DrawGlyph(const Font &font, uint32_t shape, int pixels, int outline) {
	pixels = std::clamp(pixels, 1, 512);
	SDL_Color white{255, 255, 255, 255};
	const auto *joined = library->Find(shape);
	if (joined && joined->emoji) {
		TTF_Font *emoji = library->Emoji().At(EmojiSize);
		if (!emoji || outline) return {};
		// The picture is rendered at its one size and then scaled, for 40 pixels by 40 / 109 or
		// about 0.37, and the ascent with it.
		Glyph glyph = FromSurface(TTF_RenderUTF8_Blended(emoji, joined->text.c_str(), white), 0, 0);
		float scale = float(pixels) / EmojiSize;
		glyph.top = int(std::lround(TTF_FontAscent(emoji) * scale));
		glyph.bitmap = glyph.bitmap.Scaled(int(std::lround(glyph.bitmap.width * scale)),
		                                   int(std::lround(glyph.bitmap.height * scale)));
		return glyph;
	}
	if (joined) {
		TTF_Font *face = font.face.At(pixels, outline);
		if (!face) return {};
		return FromSurface(TTF_RenderUTF8_Blended(face, joined->text.c_str(), white), -outline,
		                   TTF_FontAscent(face) - outline);
	}
	// The box appears once, in the pass without an outline.
	if (!font.Has(shape)) return outline ? Glyph{} : EmptyBox(pixels);
	TTF_Font *face = font.face.At(pixels, outline);
	int left = 0;
	if (!face || TTF_GlyphMetrics32(face, shape, &left, nullptr, nullptr, nullptr, nullptr) != 0) return {};
	// The surface is as high as a line and begins at the pen, or at the shape where that reaches further left.
	return FromSurface(TTF_RenderGlyph32_Blended(face, shape, white), std::min(left, 0) - outline,
	                   TTF_FontAscent(face) - outline);
}
