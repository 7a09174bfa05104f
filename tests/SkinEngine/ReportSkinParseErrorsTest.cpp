/*
 * Logs one message for each type a row asks for, then checks the one message box that results, or
 * that there is none. Errors show whatever the flags are, while warnings and information need
 * theirs. The worst type that is shown decides the caption, the opening line and the icon.
 */
#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

#include <gtest/gtest.h>

#include "platform/windows/desktop.h"

using namespace Korvo;

TEST(ReportSkinParseErrors, ShowsWhatIsAskedFor) {
    // Bits for the table only: the log's own types are 0, 1 and 2.
    constexpr int error = 1, warning = 2, info = 4;
    const struct {
        int logged;
        bool showWarnings, showInfo;
        const char *caption, *text;
        unsigned icon;
    } cases[] = {
        {error + warning + info, true, false, "Skin Parsing Error",
         "There were errors while parsing the skin:\n- warning: w\n- error: e", MB_ICONERROR},
        {error + warning + info, false, true, "Skin Parsing Error",
         "There were errors while parsing the skin:\n- info: i\n- error: e", MB_ICONERROR},
        {warning + info, true, true, "Skin Parsing Warning",
         "There were warnings while parsing the skin:\n- info: i\n- warning: w", MB_ICONWARNING},
        {warning + info, false, true, "Skin Parsing Info",
         "Information logged during skin parsing:\n- i\n- Skin parsing successful", MB_ICONINFORMATION},
        {warning + info, false, false, nullptr, nullptr, 0},
    };
    for (const auto& c : cases) {
        CoreUtilities::CMemMessageLog log;
        // The order counts, as the expected texts list the messages in the order they were logged.
        if (c.logged & info) log.Log(2, "i", 0);
        if (c.logged & warning) log.Log(1, "w", 0);
        if (c.logged & error) log.Log(0, "e", 0);
        // Drops the records of the round before, so that the size below counts this call's boxes
        // only.
        Desktop::TakeDialogRecords();
        // The answer has to be ready beforehand, since the box comes up inside the call.
        Desktop::AnswerMessageBox(IDOK);
        SkinEngine::ReportSkinParseErrors(nullptr, log, c.showWarnings, c.showInfo);
        const auto shown = Desktop::TakeDialogRecords();
        ASSERT_EQ(shown.size(), c.caption ? 1u : 0u);
        if (!c.caption) continue;
        EXPECT_EQ(shown[0].caption, c.caption);
        EXPECT_EQ(shown[0].text, c.text);
        EXPECT_EQ(shown[0].type, c.icon | MB_OK);
    }
}
