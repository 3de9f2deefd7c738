/*
 * Sorts the rows of the notice table by their id into title, head, body and closing lines. A newer
 * notice from the service replaces the body alone; the other three still come from the table.
 */
#include "game/login/news/AnnouncementPanel.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/host/Stores.h"
#include "game/net/updates/Notice.h"
#include "game/ui/LoadPanel.h"
#include "tables/notice_def.h"

COMPONENT_NAME(AnnouncementPanel)

namespace {

enum Rows { TitleRow = 1, HeadRow = 2, FirstClosingRow = 100 };
constexpr const char *NoBreak = "\u00A0";

std::string Downloaded() {
	constexpr int Indent = 7, RuleLength = 47;
	// Two placeholders are filled in: "nbsp" becomes seven no-break blanks, and "line" a rule of
	// 47 hyphens.
	std::string text =
	    Replace(DescFormat::GetDesc(*Notice::NoticeInfo), "nbsp", Replace(std::string(Indent, ' '), " ", NoBreak));
	return Replace(DescFormat::GetDesc(text), "line", std::string(RuleLength, '-'));
}

} // namespace

void AnnouncementPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	std::string body, end;
	for (const CSV::notice_def &row : CSV::notice_def::ms_table) {
		// A blank row loses its text but not its line: on HUAWEI row 100 still adds "\n" to the
		// closing lines, and a "0" in the body makes an empty line there.
		bool isBlank = row.desc() == "0" || (row.id() == FirstClosingRow && Stores::Is({"HUAWEI", "HONOR"}));
		std::string line = isBlank ? "" : DescFormat::GetDesc(row.desc());
		if (row.id() == TitleRow || row.id() == HeadRow)
			SetText(row.id() == TitleRow ? "1/Title" : "1/Head", line);
		else if (row.id() >= FirstClosingRow)
			end += line + "\n";
		else
			body += Replace(line, " ", NoBreak) + "\n";
	}
	// With a NoticeID of 1 or less the table's body is shown, from 2 on the downloaded one.
	SetText("1/Scroll View/Viewport/Content/Text", *Notice::NoticeID > 1 ? Downloaded() : body);
	SetText("1/End", end);
}
