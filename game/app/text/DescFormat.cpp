#include "game/app/text/DescFormat.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Layouts.h"
#include "game/save/FileSaveData.h"
#include "tables/word_stock.h"

/// The part in the player's language. A text that was not translated shows its first one.
static std::string_view LanguagePart(std::string_view text) {
	std::string_view first = text.substr(0, text.find('#')), part = first;
	for (int left = FileSaveData::Me->GSystem.language; left > 0; left--) {
		size_t end = text.find('#');
		if (end == std::string_view::npos) return first;
		text.remove_prefix(end + 1);
		part = text.substr(0, text.find('#'));
	}
	return part;
}

/// Turns what is stored into what the text widgets understand.
static std::string Readable(std::string_view part, const char *space) {
	std::string text(part);
	if (text.find_first_of("<&[") == std::string::npos) return text;
	for (const char *lineBreak : {"<br/>", "</br>", "<br>", "< br/>"}) text = Replace(std::move(text), lineBreak, "\n");
	text = Replace(std::move(text), "&nbsp", space);
	return Replace(std::move(text), "[RGB]", "#");
}

std::string DescFormat::GetWorldStockDesc(int ID) {
	const CSV::word_stock *row = CSV::word_stock::Get(ID);
	if (row && row->desc().empty()) ReportOnce(Format("The text {0} is empty", ID));
	// Two letters that nobody sees keep the place.
	return row ? Readable(LanguagePart(row->desc()), "<color=#FFFFFF00>as</color>") : "";
}

std::string DescFormat::GetDesc(std::string_view info, int) {
	return info.empty() || info == "0" ? "" : Readable(LanguagePart(info), "\u3000");
}

static const bool layoutsKnow =
    Layouts::SetTexts(&DescFormat::GetWorldStockDesc, [](std::string_view text) { return DescFormat::GetDesc(text); });
