/*
 * Turns the input into a panel layout and leads that panel through a short life on a small
 * headless screen. The first byte decides whether the rest is the layout itself or chooses words
 * for Panel, and later how far the pointer is dragged. The panel is then made, pressed, dragged,
 * released, typed into, drawn and removed, with engine steps between, so that each event is
 * handled before the next. No outcome is compared, so only a crash or a sanitizer can show a
 * fault.
 */
#include "engine/ui/Layouts.h"
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"

namespace {

constexpr const char *Elements[] = {"node",   "image",   "text",  "row",    "column", "grid",   "scroll",
                                    "toggle", "button",  "input", "frame",  "slot",   "slider", "choice",
                                    "bar",    "title",   "card",  "close",  "Mask",   "Group",  "Image",
                                    "Button", "FitSize", "Text",  "Scroll", "Row",    "wrong"};
constexpr const char *Attributes[] = {"name",  "text",  "width", "height", "left",    "right",   "top",   "bottom",
                                      "x",     "y",     "size",  "gap",    "cell",    "columns", "most",  "scale",
                                      "angle", "pivot", "items", "fill",   "low",     "high",    "value", "style",
                                      "wide",  "align", "color", "hidden", "padding", "least"};
constexpr const char *Values[] = {"10",      "0",    "-3",   "1e30",         "-1e30",     "nan",     "inf",
                                  "50%",     "fill", "fit",  "2147483647",   "true",      "a|b",     "Viewport",
                                  "Content", "Text", "Item", "left 0.5",     "top right", "#FF0000", "40 20",
                                  "grid",    "row",  "tab",  "木头，石头。", "<",         ""};

/// A panel in which each byte chooses a word: more of them can be opened than of those that consist of any characters.
std::string Panel(const uint8_t *data, size_t size) {
	// Uses up one byte for each word, modulo the length of the list: byte 30 with the 27 elements
	// gives index 3, "row". Without bytes it gives the first word, so an element begun with the
	// last byte can still be finished.
	auto word = [&](auto &words) -> std::string {
		return size > 0 ? words[size--, *data++ % std::size(words)] : words[0];
	};
	std::string text = "<panel>", open;
	std::vector<std::string> inside;
	while (size > 0 && text.size() < 20000) {
		// Only looked at, not used up: the same byte then chooses the element. Byte 30 gives kind
		// 2, so a "row" with three attributes that stays open.
		uint8_t kind = *data % 4;
		if (kind == 0 && !inside.empty()) {
			text += "</" + inside.back() + ">";
			inside.pop_back();
		}
		std::string element = word(Elements);
		text += "<" + element;
		for (uint8_t i = 0; i < kind + 1; i++) {
			std::string name = word(Attributes), value = word(Values);
			// A bare less-than sign would break the markup around it. The escaped size tag remains
			// a single attribute value.
			if (value == "<") value = "&lt;size=900>";
			text += " " + name + "=\"" + value + "\"";
		}
		// An element that closes itself must not go into the list of open ones, or it would be
		// closed twice.
		if (kind == 1)
			text += "/>";
		else
			text += ">", inside.push_back(element);
	}
	while (!inside.empty()) text += "</" + inside.back() + ">", inside.pop_back();
	return text + "</panel>";
}

}

/// Opens panels that nobody would write, and arranges, taps and draws them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	if (size == 0) return 0;
	// Video is opened once for the whole process. If that fails, every input returns early.
	static const bool opened = [] {
		ListenToReports([](Severity, std::string_view) {});
		return Video::Open({.headless = true, .width = 64, .height = 48});
	}();
	if (!opened) return 0;
	bool plain = *data % 8 == 0;
	std::string layout =
	    plain ? std::string(reinterpret_cast<const char *>(data) + 1, size - 1) : Panel(data + 1, size - 1);
	Layouts::Define("UIPanel/Any", layout);
	NodeRef panel = Layouts::Make("UIPanel/Any", Canvas::Node());
	if (!panel) return 0;
	Engine::Step(0.1f);
	Vec2 middle = Canvas::ScreenSize() / 2;
	Input::Press(middle);
	Engine::Step(0.1f);
	// The drag goes 0 to 63 to the right, by the first byte: 75 gives 11.
	Input::Move(middle + Vec2{float(*data % 64), 20});
	Engine::Step(0.1f);
	Input::Release();
	Input::Type("字");
	Engine::Step(0.1f);
	Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); });
	panel->Remove();
	// One more step after the removal, to run whatever still remembers the panel.
	Engine::Step(0.1f);
	return 0;
}
