// Message boxes, file dialogs and documents: answers given before, and what becomes of the questions.
#include "nativefile.h"
#include "windowtesting.h"

#include <commdlg.h>
#include <shellapi.h>
#include <shlobj.h>

#include <gtest/gtest.h>

#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>

namespace {

// Each test gets a folder of its own with one file in it, and an owner window. The records belong
// to the whole desktop, so those of earlier tests are dropped first.
class Dialogs : public testing::Test {
protected:
    Dialogs() {
        char pattern[] = "/tmp/dialogsXXXXXX";
        // mkdtemp changes the pattern in place and returns it, so the path has to copy it before
        // the array ends.
        folder = mkdtemp(pattern);
        std::ofstream(folder / "there.preset") << "content";
        Desktop::TakeDialogRecords();
        Desktop::TakeOpenedDocuments();
    }
    ~Dialogs() override { std::filesystem::remove_all(folder); }

    // An empty name gives the folder itself with a separator at its end.
    std::string ToWindows(const std::string& name) { return NativeFile::GetWindowsPath(folder / name); }

    // Must be declared before the owner, which is created from it and so has to find it ready.
    TestClass tested;
    HWND owner = tested.Create("owner", POPUP, {0, 0, 400, 400});
    std::filesystem::path folder;
};

} // namespace

TEST_F(Dialogs, MessageBoxesTakeAnswers) {
    Desktop::AnswerMessageBox(IDYES);
    EXPECT_EQ(IDYES, MessageBoxA(owner, "Sure?", "Question", MB_YESNO | MB_ICONQUESTION));
    // Without one, and with nobody there, the answer is the one that changes nothing.
    const size_t handles = Desktop::CountHandles();
    struct Case {
        UINT type;
        int expected;
    };
    // Each set of buttons has its own refusal: Cancel where there is one, otherwise No, and OK
    // when it is the only button.
    for (const Case& box : {Case{MB_OK, IDOK}, Case{MB_OKCANCEL, IDCANCEL}, Case{MB_YESNO, IDNO},
                            Case{MB_YESNOCANCEL, IDCANCEL}}) {
        EXPECT_EQ(box.expected, MessageBoxA(owner, "Text", nullptr, box.type));
    }
    // What a person does is waited for.
    Desktop::PressKey(VK_RETURN);
    // The key was queued before the box opened and now presses its first button, so this answer
    // differs from the IDCANCEL that the same buttons gave above.
    EXPECT_EQ(IDYES, MessageBoxA(owner, "Text", "", MB_YESNOCANCEL | MB_ICONWARNING));
    EXPECT_EQ(handles, Desktop::CountHandles());
    // The owner is disabled while a box is open and has to be usable again, with the focus back.
    EXPECT_TRUE(IsWindowEnabled(owner));
    EXPECT_EQ(owner, GetFocus());

    const auto records = Desktop::TakeDialogRecords();
    // One answered box, four from the table and one answered by key.
    ASSERT_EQ(6u, records.size());
    EXPECT_EQ(owner, records[0].owner);
    EXPECT_EQ("Question", records[0].caption);
    EXPECT_EQ("Sure?", records[0].text);
    EXPECT_EQ(MB_YESNO | MB_ICONQUESTION, records[0].type);
}

TEST_F(Dialogs, FileDialogsCompleteAndCheckWhatWasChosen) {
    // Runs one dialog with the answer prepared and returns the path it chose, or an empty string
    // when it refused.
    const auto ask = [this](bool isSaving, const std::string& answer) {
        char path[520] = "";
        // The dialog keeps only a pointer to this text, so it needs a name that lives until the
        // call is over.
        const std::string start = ToWindows("");
        OPENFILENAMEA dialog = {};
        dialog.hwndOwner = owner;
        // The list of filters ends with two zeros: the one written here and the one that ends each
        // literal.
        dialog.lpstrFilter = "Presets Files (*.preset)\0*.preset\0";
        dialog.nFilterIndex = 1;
        dialog.lpstrFile = path;
        dialog.nMaxFile = sizeof(path);
        dialog.lpstrInitialDir = start.c_str();
        dialog.lpstrDefExt = "preset";
        dialog.Flags = OFN_FILEMUSTEXIST | OFN_HIDEREADONLY;
        Desktop::AnswerFileDialog(answer);
        const BOOL isChosen = isSaving ? GetSaveFileNameA(&dialog) : GetOpenFileNameA(&dialog);
        // Success and a filled path have to go together, so a refused answer must leave the buffer
        // empty.
        EXPECT_EQ(isChosen != FALSE, *path != 0);
        return std::string(path);
    };
    // The default ending is added first and the check for the file comes after it, or "there"
    // would be missing.
    EXPECT_EQ(ToWindows("there.preset"), ask(false, ToWindows("there")));
    // A bare name is looked up in the initial folder.
    EXPECT_EQ(ToWindows("there.preset"), ask(false, "there.preset"));
    EXPECT_EQ("", ask(false, ToWindows("missing.preset")));
    EXPECT_EQ("", ask(false, ""));
    // A new file can be saved although the caller asks for one that exists.
    EXPECT_EQ(ToWindows("new.preset"), ask(true, ToWindows("new")));
    // Other endings belong to the name, or the file would never be listed again.
    EXPECT_EQ(ToWindows("Drums v1.2.preset"), ask(true, ToWindows("Drums v1.2")));
    // The ending is recognised in capitals too, and nothing is added.
    EXPECT_EQ(ToWindows("Bass.PRESET"), ask(true, "Bass.PRESET"));
    // People type the paths of the disk.
    EXPECT_EQ(ToWindows("there.preset"), ask(false, folder / "there"));
    // A folder alone names no file to save.
    EXPECT_EQ("", ask(true, ToWindows("")));
    EXPECT_EQ(Desktop::DialogRecord::Kind::SaveFile, Desktop::TakeDialogRecords().back().kind);
}

TEST_F(Dialogs, FileDialogsTakeThePathsOfTheDisk) {
    const std::string given = ToWindows("there.preset");
    char path[520] = "";
    // The zero at the end isn't copied; the array was filled with zeros, so the text is ended
    // anyway.
    std::memcpy(path, given.c_str(), given.size());
    OPENFILENAMEA dialog = {};
    dialog.hwndOwner = owner;
    dialog.lpstrFile = path;
    dialog.nMaxFile = sizeof(path);
    // A folder is entered, and the field is emptied for what is looked for there.
    for (const std::string& typed : {folder.string(), std::string("there.preset")}) {
        // Both lines are typed before the dialog opens and wait for it. The first enters the
        // folder and leaves the dialog open, the second chooses the file in it.
        Desktop::Type(typed.c_str());
        Desktop::PressKey(VK_RETURN);
    }
    EXPECT_TRUE(GetOpenFileNameA(&dialog));
    EXPECT_EQ(given, path);

    // The next one starts where that file was.
    *path = 0;
    // Neither a path nor an initial folder is given now, so the bare name is found only if the
    // folder was remembered.
    Desktop::Type("there.preset");
    Desktop::PressKey(VK_RETURN);
    EXPECT_TRUE(GetOpenFileNameA(&dialog));
    EXPECT_EQ(given, path);
}

TEST_F(Dialogs, FileDialogsTellWhyTheyGoOn) {
    char path[520] = "";
    const std::string start = ToWindows("");
    OPENFILENAMEA dialog = {};
    dialog.hwndOwner = owner;
    dialog.lpstrFile = path;
    dialog.nMaxFile = sizeof(path);
    dialog.lpstrInitialDir = start.c_str();
    dialog.lpstrDefExt = "preset";
    dialog.Flags = OFN_FILEMUSTEXIST | OFN_OVERWRITEPROMPT;
    const auto enter = [](const char* name) {
        Desktop::Type(name);
        Desktop::PressKey(VK_RETURN);
        Desktop::ReleaseKey(VK_RETURN);
    };
    // Collects the first line of each message box, with a bar after each. Taking the records also
    // clears them, so the next call tells only of newer ones.
    const auto getMessages = [] {
        std::string messages;
        for (const Desktop::DialogRecord& record : Desktop::TakeDialogRecords()) {
            if (record.kind == Desktop::DialogRecord::Kind::MessageBox) {
                messages += record.text.substr(0, record.text.find('\n')) + "|";
            }
        }
        return messages;
    };
    // All input is queued ahead, in the order in which it is used: a name that doesn't exist,
    // Return for the message about it, and then a name that does. The dialog has to stay open
    // after the message.
    enter("wrong");
    Desktop::PressKey(VK_RETURN); // the message
    enter("there");
    EXPECT_TRUE(GetOpenFileNameA(&dialog));
    EXPECT_EQ(ToWindows("there.preset"), path);
    EXPECT_EQ("wrong.preset|", getMessages());

    *path = 0;
    enter("there");
    // Return takes the default, which is No, so nothing is chosen and the dialog waits for another
    // name.
    Desktop::PressKey(VK_RETURN); // no: the other answer has to be chosen
    enter("new");
    EXPECT_TRUE(GetSaveFileNameA(&dialog));
    EXPECT_EQ(ToWindows("new.preset"), path);
    EXPECT_EQ("there.preset already exists.|", getMessages());
    *path = 0;
    enter("there");
    // Tab moves from No to Yes, and the existing file is accepted.
    Desktop::PressKey(VK_TAB);
    Desktop::PressKey(VK_RETURN);
    EXPECT_TRUE(GetSaveFileNameA(&dialog));
    EXPECT_EQ(ToWindows("there.preset"), path);
}

TEST_F(Dialogs, DocumentsAreOnlyNotedWhenNobodyIsThere) {
    // ShellExecuteA reports success with a value above 32, although here the address is only
    // noted.
    EXPECT_GT(reinterpret_cast<INT_PTR>(
                  ShellExecuteA(nullptr, "open", "http://localhost/", nullptr, nullptr, SW_SHOWNORMAL)),
              32);
    EXPECT_EQ(std::vector<std::string>{"http://localhost/"}, Desktop::TakeOpenedDocuments());
}

// A host closes a plug-in's editor, a child of its window, while the editor shows something.
TEST_F(Dialogs, EndWithTheChildThatOpenedThem) {
    TestClass hosts(0, [](HWND window, UINT message, WPARAM wParam, LPARAM, LRESULT&) {
        // Message 1 arrives in the loop of the dialog and destroys the editor that owns it.
        // Message 2 does nothing; it is there to be left over.
        if (message == WM_USER && wParam == 1) {
            DestroyWindow(GetWindow(window, GW_CHILD));
        }
        return false;
    });
    const HWND host = hosts.Create("host", POPUP, {0, 0, 300, 300});
    for (const bool isFileDialog : {false, true}) {
        const HWND editor = tested.Create("editor", CHILD, {0, 0, 200, 200}, host);
        Settle();
        PostMessageA(host, WM_USER, 1, 0);
        PostMessageA(host, WM_USER, 2, 0);
        if (isFileDialog) {
            char path[MAX_PATH] = "";
            OPENFILENAMEA dialog = {};
            dialog.lStructSize = sizeof(dialog);
            dialog.hwndOwner = editor;
            dialog.lpstrFile = path;
            dialog.nMaxFile = sizeof(path);
            EXPECT_FALSE(GetOpenFileNameA(&dialog));
        } else {
            MessageBoxA(editor, "Text", "About", MB_OK);
        }
        // The dialog disabled the host, the top window over its owner, and must enable it again
        // although the owner is gone.
        EXPECT_TRUE(IsWindowEnabled(host));
        MSG next = {};
        // If the dialog had handled one more message after its owner died, the second one would be
        // missing here. Taking it also clears the queue for the next round.
        EXPECT_TRUE(PeekMessageA(&next, host, WM_USER, WM_USER, PM_REMOVE)) << "the dialog went on";
    }
}

// It has just said that there is no such file.
TEST_F(Dialogs, EndWithTheChildAlsoWhileTheyAsk) {
    TestClass hosts(0, [](HWND window, UINT message, WPARAM wParam, LPARAM, LRESULT&) {
        if (message == WM_USER && wParam == 1) {
            Desktop::Type("missing");
            Desktop::ProcessMessages();
            PostMessageA(window, WM_USER, 2, 0);
            // OK on the missing name opens a message box from within this call, so it doesn't
            // return until that box has ended. The box's own loop then delivers message 2.
            SendMessageA(GetActiveWindow(), WM_COMMAND, IDOK, 0);
        } else if (message == WM_USER && wParam == 2) {
            // Posted before the editor is destroyed, so it is waiting when both the message box
            // and the file dialog have to end. Neither may take it.
            PostMessageA(window, WM_USER, 3, 0);
            DestroyWindow(GetWindow(window, GW_CHILD));
        }
        return false;
    });
    const HWND host = hosts.Create("host", POPUP, {0, 0, 300, 300});
    char path[MAX_PATH] = "";
    OPENFILENAMEA dialog = {};
    dialog.lStructSize = sizeof(dialog);
    dialog.hwndOwner = tested.Create("editor", CHILD, {0, 0, 200, 200}, host);
    dialog.lpstrFile = path;
    dialog.nMaxFile = sizeof(path);
    dialog.Flags = OFN_FILEMUSTEXIST;
    Settle();
    PostMessageA(host, WM_USER, 1, 0);
    EXPECT_FALSE(GetOpenFileNameA(&dialog));
    EXPECT_TRUE(IsWindowEnabled(host));
    MSG next = {};
    EXPECT_TRUE(PeekMessageA(&next, host, WM_USER, WM_USER, PM_REMOVE)) << "a dialog went on";
}

// Another plug-in shows its settings meanwhile, in a loop of its own.
TEST_F(Dialogs, EndWithTheChildWhileAnotherLoopRuns) {
    // Message 1 comes through the loop of the message box and starts a second loop inside it, and
    // message 2 destroys the editor there. The box can't return before that inner loop does, so
    // the host has to be enabled as soon as the editor goes.
    TestClass hosts(0, [](HWND window, UINT message, WPARAM wParam, LPARAM, LRESULT&) {
        if (message == WM_USER && wParam == 1) {
            EXPECT_FALSE(IsWindowEnabled(window));
            PostMessageA(window, WM_USER, 2, 0);
            Desktop::ProcessMessages();
            EXPECT_TRUE(IsWindowEnabled(window)) << "the dialog waits for the other loop";
        } else if (message == WM_USER && wParam == 2) {
            DestroyWindow(GetWindow(window, GW_CHILD));
        }
        return false;
    });
    const HWND host = hosts.Create("host", POPUP, {0, 0, 300, 300});
    const HWND editor = tested.Create("editor", CHILD, {0, 0, 200, 200}, host);
    Settle();
    PostMessageA(host, WM_USER, 1, 0);
    MessageBoxA(editor, "Text", "About", MB_OK);
    EXPECT_FALSE(IsWindow(editor));
}

// An editor is opened and says at once what is wrong with its skin, which isn't shown yet.
TEST_F(Dialogs, StandOverTheirProgramAndStayOnTheScreen) {
    // Created without WS_VISIBLE, so the box has to find its place by the window that holds the
    // skin.
    const HWND skin = tested.Create("skin", WS_CHILD, {0, 0, 400, 400}, owner);
    const int width = GetSystemMetrics(SM_CXSCREEN), height = GetSystemMetrics(SM_CYSCREEN);
    RECT box = {};
    // The message is posted before the box opens and handled in its loop. The focus is then on
    // something in the box, whose root is the box itself.
    tested.handle = [&box](HWND, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_APP) {
            GetWindowRect(GetAncestor(GetFocus(), GA_ROOT), &box);
        }
        return message == WM_APP;
    };
    const auto ask = [&](int x, int y) {
        SetWindowPos(owner, nullptr, x, y, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
        PostMessageA(owner, WM_APP, 0, 0);
        MessageBoxA(skin, "Text", "Warning", MB_OK);
    };
    ask(100, 50);
    // The owner is 400 wide and high, so its centre is 100 + 200 and 50 + 200. One pixel is
    // allowed for the halving of odd sizes.
    EXPECT_NEAR(300, (box.left + box.right) / 2, 1);
    EXPECT_NEAR(250, (box.top + box.bottom) / 2, 1);
    // The centre of the owner is now 100 past the right edge and 150 past the bottom, so the box
    // is moved back until it just touches both.
    ask(width - 100, height - 50);
    EXPECT_EQ(width, box.right);
    EXPECT_EQ(height, box.bottom);
}

// There is nothing that opens documents where the path is empty.
TEST_F(Dialogs, DocumentsThatNothingOpensAreFailures) {
    // Copied, because the text that getenv points to may change with setenv.
    const std::string path = std::getenv("PATH");
    setenv("PATH", "", 1);
    // Unattended, the document would only be noted and count as opened. This makes the call really
    // look for a program.
    Desktop::SetAttended(true);
    const HINSTANCE result =
        ShellExecuteA(nullptr, "open", ToWindows("there.preset").c_str(), nullptr, nullptr, SW_SHOWNORMAL);
    // Both settings hold for the whole process, so they are put back before the result is checked.
    Desktop::SetAttended(false);
    setenv("PATH", path.c_str(), 1);
    EXPECT_LE(reinterpret_cast<INT_PTR>(result), 32);
}

TEST_F(Dialogs, TheUsersFolderIsMadeWhenAsked) {
    setenv("XDG_CONFIG_HOME", (folder / "config").c_str(), 1);
    // Starts with some text, so that the empty string below shows that a failing call clears the
    // buffer.
    char path[MAX_PATH] = "x";
    EXPECT_NE(S_OK, SHGetFolderPathA(nullptr, CSIDL_APPDATA, nullptr, SHGFP_TYPE_CURRENT, path));
    EXPECT_STREQ("", path);
    // The same request with the flag creates the folder that was missing a moment ago.
    EXPECT_EQ(S_OK, SHGetFolderPathA(nullptr, CSIDL_APPDATA | CSIDL_FLAG_CREATE, nullptr, SHGFP_TYPE_CURRENT,
                                     path));
    EXPECT_EQ(ToWindows("config"), path);
    unsetenv("XDG_CONFIG_HOME");

    const std::string nested = ToWindows("a") + "\\b\\c";
    EXPECT_EQ(int(ERROR_SUCCESS), SHCreateDirectoryExA(nullptr, nested.c_str(), nullptr));
    EXPECT_TRUE(std::filesystem::is_directory(folder / "a/b/c"));
    // The first call has made all three levels, so repeating it isn't a success but has a code of
    // its own.
    EXPECT_EQ(int(ERROR_ALREADY_EXISTS), SHCreateDirectoryExA(nullptr, nested.c_str(), nullptr));
    EXPECT_EQ(int(ERROR_BAD_PATHNAME), SHCreateDirectoryExA(nullptr, "", nullptr));
    // A folder can't be made below something that is a file.
    EXPECT_EQ(int(ERROR_PATH_NOT_FOUND),
              SHCreateDirectoryExA(nullptr, ToWindows("there.preset\\inside").c_str(), nullptr));
}
