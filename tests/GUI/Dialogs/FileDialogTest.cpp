/*
 * Checks what the file dialogs ask of the system and what they make of its answer. The first test
 * replaces the call that shows the dialog and inspects the request; the others let a simulated
 * desktop answer. Those answers and key presses are queued before Run, because Run does not return
 * until the dialog has ended.
 */
#include "Korvo/GUI/Dialogs/CFileDialog.h"

#include <desktop.h>
#include <gtest/gtest.h>
#include <nativefile.h>

#include <filesystem>
#include <fstream>

using namespace Korvo::GUI::Dialogs;

namespace {

// Shows nothing, but remembers what the system would have been asked.
class CRecordedDialog : public CFileDialog {
public:
    mutable OPENFILENAMEA record = {};
    mutable std::string filters, file;

protected:
    bool ShowDialog(OPENFILENAMEA& asked) const override {
        record = asked;
        // Copied as text now, because the request's buffers need not outlive the call. The
        // pointers kept in the record are therefore only compared with null.
        file = asked.lpstrFile;
        const char* end = asked.lpstrFilter;
        // A filter list ends with two zero characters in a row, so a single one is just a
        // separator. The loop stops on the first of the two, and adding 2 keeps both.
        while (end && (end[0] || end[1]))
            ++end;
        if (end) filters.assign(asked.lpstrFilter, end + 2);
        return false;
    }
};

} // namespace

TEST(FileDialogTest, AsksTheSystemForWhatWasSet) {
    CRecordedDialog dialog;
    Korvo::Core::CCharString path = "unchanged";
    EXPECT_FALSE(dialog.Run(nullptr, path));
    EXPECT_STREQ(path, "unchanged");
    EXPECT_EQ(dialog.record.lpstrFilter, nullptr);
    EXPECT_EQ(dialog.record.nFilterIndex, 1u);
    EXPECT_EQ(dialog.record.lpstrTitle, nullptr);
    EXPECT_EQ(dialog.record.Flags, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST);

    dialog.AddFilter("A", "x");
    dialog.AddFilter("B", "y");
    dialog.title = "Not used";
    dialog.addToRecent = false;
    // Slashes become backslashes, the doubled one shrinks to one, and the 600 letters of the name
    // are cut to 510.
    dialog.SetInitialPath(("c:/music//" + std::string(600, 'a')).c_str());
    dialog.Run(nullptr, path);
    EXPECT_EQ(dialog.filters, std::string("A\0*.x\0B\0*.y\0\0", 13));
    EXPECT_EQ(dialog.record.lpstrTitle, nullptr);
    EXPECT_EQ(dialog.file, "c:\\music\\" + std::string(510, 'a'));
    EXPECT_TRUE(dialog.record.Flags & OFN_DONTADDTORECENT);
}

TEST(FileDialogTest, ReturnsWhatWasChosen) {
    Desktop::AnswerFileDialog("Z:\\tmp\\loud");
    CFileSaveDialog dialog;
    dialog.defaultExtension = "preset";
    Korvo::Core::CCharString path;
    EXPECT_TRUE(dialog.Run(nullptr, path));
    EXPECT_STREQ(path, "Z:\\tmp\\loud.preset");
    // An empty answer stands for a cancelled dialog.
    Desktop::AnswerFileDialog("");
    EXPECT_FALSE(dialog.Run(nullptr, path));
    // Empties the shared records so that another test does not find this one's dialogs.
    Desktop::TakeDialogRecords();
}

TEST(FileDialogTest, SavingAsksBeforeItReplaces) {
    // An array, not a pointer to a literal, since mkdtemp writes the final name into it.
    char folder[] = "/tmp/tessel-dialog-XXXXXX";
    const std::filesystem::path file = std::filesystem::path(mkdtemp(folder)) / "kept.preset";
    std::ofstream(file) << "kept";
    Desktop::TakeDialogRecords();
    CFileSaveDialog dialog;
    dialog.SetInitialPath(NativeFile::GetWindowsPath(file).c_str());
    Korvo::Core::CCharString path;
    // Return accepts the initial path, which names an existing file and so brings up the question.
    Desktop::PressKey(VK_RETURN);
    EXPECT_FALSE(dialog.Run(nullptr, path)); // nobody is there to say yes
    EXPECT_EQ(Desktop::TakeDialogRecords().front().text,
              "kept.preset already exists.\nDo you want to replace it?");
    Desktop::AnswerMessageBox(IDYES);
    Desktop::PressKey(VK_RETURN);
    EXPECT_TRUE(dialog.Run(nullptr, path));
    std::filesystem::remove_all(folder);
}
