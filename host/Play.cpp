#include "host/Play.h"

#include "host/CActions.h"
#include "host/CSpeaker.h"
#include "host/States.h"
#include "platform/viewer/Viewer.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <iostream>

namespace {

constexpr char TooShort[] = "The sound ends before all is done: --tail makes it longer";

bool IsSet(const std::atomic<bool>* isInterrupted) { return isInterrupted && *isInterrupted; }

bool IsOnWayland() {
    const char* display = std::getenv("WAYLAND_DISPLAY");
    return display && *display;
}

// Links and other spellings of the path lead there too. Devices take whatever comes.
bool IsSameFile(const std::string& path, const std::string& other) {
    std::error_code error;
    if (path.empty() || other.empty()) return false;
    if (std::filesystem::exists(path, error))
        return std::filesystem::is_regular_file(path, error) &&
               std::filesystem::equivalent(path, other, error);
    return std::filesystem::weakly_canonical(path, error) == std::filesystem::weakly_canonical(other, error);
}

// A song is still being read while the result is written. A state may be replaced by a newer one, but by
// nothing else.
void CheckFilesStay(const SPlayOptions& options) {
    for (const std::string& written : {options.output, options.save, options.picture})
        if (IsSameFile(written, options.input))
            throw CHostFailure(written + " is the song itself, and would be overwritten");
    for (const std::string& written : {options.output, options.picture})
        if (HoldsState(written)) throw CHostFailure(written + " holds a mix, and would be overwritten");
    if (IsSameFile(options.output, options.save) || IsSameFile(options.output, options.picture) ||
        IsSameFile(options.save, options.picture))
        throw CHostFailure("Each result needs a file of its own");
}

// One word for a shell, whatever it holds: people copy commands that they are told.
std::string Quote(const std::string& word) {
    std::string quoted = "'";
    for (const char character : word)
        quoted += character == '\'' ? "'\\''" : std::string(1, character);
    return quoted + "'";
}

// The mix in the file that is to be saved; nothing when there is none yet. Only mixes are replaced.
std::string ReadPresent(const std::string& save) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(save, error) || std::filesystem::is_empty(save, error)) return "";
    try {
        return ReadState(save);
    } catch (const CHostFailure& failure) {
        throw CHostFailure(failure.what() + std::string(": save under another name"));
    }
}

// The state to begin with; nothing for the defaults. Who mixes by hand goes on with what the file holds that
// is to be saved: yesterday's command, typed again, would write the defaults over yesterday's mix. Others say
// by --load that they know what they replace.
std::string ReadStart(const SPlayOptions& options) {
    const std::string loaded = options.load.empty() ? "" : ReadState(options.load);
    const std::string present = ReadPresent(options.save);
    if (present.empty()) return loaded;
    const std::string holdsMix = options.save + " holds a mix: ";
    if (options.load.empty() && !options.showsEditor)
        throw CHostFailure(holdsMix + "add --load " + Quote(options.save) +
                           " to go on with it, or save under another name");
    if (!options.load.empty() && options.showsEditor && !IsSameFile(options.load, options.save))
        throw CHostFailure(holdsMix + "leave out --load to go on with it, or save under another name");
    return options.load.empty() ? present : loaded;
}

std::string ToLetters(int32_t id) {
    std::string letters;
    for (int shift = 24; shift >= 0; shift -= 8)
        letters += static_cast<char>(id >> shift & 0xFF);
    return letters;
}

std::string OnOneLine(std::string text) {
    for (std::size_t end; (end = text.find('\n')) != std::string::npos;)
        text.replace(end, 1, " / ");
    return text;
}

void List(const IPlugIn& plugIn, const CHostInstance& instance, std::ostream& out) {
    const SPlugInType type = plugIn.GetType(0);
    out << "maker\t" << OnOneLine(plugIn.GetMaker()) << "\t" << ToLetters(plugIn.GetMakerId()) << "\n"
        << "names\t" << OnOneLine(type.names) << "\t" << ToLetters(type.id) << "\n"
        << "channels\t" << type.inputs << " in\t" << type.outputs << " out\n";
    for (int i = 1; i <= instance.GetControlCount(); ++i)
        out << i << "\t" << instance.GetControlName(i) << "\t" << instance.GetControlSteps(i) << "\t"
            << instance.GetControlText(i) << "\n";
    if (!out.flush()) throw CHostFailure("Can't write the list");
}

// Puts them into the state to begin with, and looks at what will be set before it is played.
void Prepare(const CSignalPath& path, const SPlayOptions& options, const std::string& start) {
    CHostInstance& first = *path.GetInstances()[0];
    const std::string& name = options.load.empty() ? options.save : options.load;
    const int parameters = CountParameters(start);
    if (parameters && parameters != CountParameters(first.SaveState()))
        throw CHostFailure("The state " + name + " is another mixer's" +
                           (options.load.empty() ? ": save under another name" : ""));
    for (const auto& instance : path.GetInstances())
        if (!start.empty() && !instance->LoadState(start))
            throw CHostFailure("The plug-in doesn't take the state " + name);
    if (!options.skin.empty() && !first.LoadState(Dress(first.SaveState(), options.skin)))
        throw CHostFailure("The plug-in doesn't take the skin " + options.skin);
    for (const SPlayOptions::SAction& action : options.actions) {
        if (action.control.empty()) continue;
        const int control = first.FindControl(action.control);
        if (!control) throw CHostFailure("The plug-in has no control " + action.control);
        if (!first.TakesText(control, action.text))
            throw CHostFailure(action.control + " takes " + first.GetControlChoices(control) + ", not \"" +
                               action.text + "\"");
    }
    const auto isInTime = [&path](const SPlayOptions::SAction& action) {
        const long long left = path.GetLength() - path.GetTime(action.time);
        return action.midi.empty() ? left >= 0 : left > 0; // messages come with the sound
    };
    if (!options.showsEditor && !std::all_of(options.actions.begin(), options.actions.end(), isInTime))
        throw CHostFailure(TooShort);
}

// Prints what message boxes said while nobody attended: where a skin has mistakes, for example.
struct SUnseenMessages {
    std::ostream* out; // null while a person sees them
    ~SUnseenMessages() { Print(); }
    // False when the plug-in has asked for another skin than the one that it can't show.
    bool Print() {
        bool isContent = true;
        if (!out) return isContent;
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords()) {
            if (box.kind == Desktop::DialogRecord::Kind::MessageBox)
                *out << box.caption << ": " << box.text << "\n";
            isContent &= box.kind != Desktop::DialogRecord::Kind::OpenFile;
        }
        return isContent;
    }
};

// To its end, as fast as it goes.
void PlayThrough(CSignalPath& path, int block, CActions& actions, CSoundWriter* writer, CEditorWindow* editor,
                 const std::atomic<bool>* isInterrupted) {
    using CClock = std::chrono::steady_clock;
    CClock::time_point nextUpdate{};
    long long time = 0;
    while (true) {
        if (IsSet(isInterrupted)) throw CHostFailure("Interrupted");
        // A block ends where the next action is due.
        const long long wanted = std::min<long long>(block, actions.GetNextTime() - time);
        const int samples = path.Render(static_cast<int>(wanted));
        if (samples == 0) break;
        if (writer) writer->Write(path.GetResult(), samples);
        // An editor that paints slowly gets half of the time, and not some with each block.
        if (const auto start = CClock::now(); editor && start >= nextUpdate) {
            editor->Update();
            nextUpdate = CClock::now() + (CClock::now() - start);
        }
        time += samples;
        actions.DoUntil(time);
    }
    if (!actions.AreDone()) throw CHostFailure(TooShort); // a damaged file may hold less than it says
}

// Over and over, as fast as it is heard, until the viewer closes.
void PlayToPerson(CSignalPath& path, int block, CActions& actions, CSpeaker& speaker, Viewer& viewer,
                  CEditorWindow& editor) {
    struct SClosing {
        Viewer& viewer;
        ~SClosing() { viewer.Close(); }
    };
    CActions gestures = actions.TakeGestures();
    std::atomic<long long> time = 0;
    std::future<void> sound = std::async(std::launch::async, [&] {
        const SClosing closing{viewer}; // whatever ends the sound: the editor doesn't wait for an answer then
        while (viewer.IsOpen()) {
            const int samples = path.RenderForEver(block);
            speaker.Play(path.GetResult(), samples);
            actions.DoUntil(time + samples); // here they come in time, whatever the editor is busy with
            time += samples;
        }
    });
    const SClosing closing{viewer}; // the other way round: a failure here waits for the sound to end
    while (sound.wait_for(std::chrono::milliseconds(5)) != std::future_status::ready) {
        editor.Update();
        gestures.DoUntil(time);
    }
    sound.get();
}

} // namespace

void Play(const SPlayOptions& options, std::ostream& out, const std::atomic<bool>* isInterrupted) {
    std::unique_ptr<CSoundReader> reader;
    if (!options.input.empty()) reader = std::make_unique<CSoundReader>(options.input);
    CheckFilesStay(options);
    // Whoever has mixed for an hour must not hear only then that there is no such folder.
    for (const std::string& written : {options.output, options.save, options.picture})
        if (!written.empty()) CResultFile{written};
    const std::string start = ReadStart(options);
    const bool goesOn = options.showsEditor && options.load.empty() && !start.empty();
    const CHostLibrary library(options.library);
    CSignalPath path(library, std::move(reader), options);
    CHostInstance& first = *path.GetInstances()[0];
    Prepare(path, options, start);

    std::unique_ptr<Viewer> viewer; // before the editor, which may have something to ask
    std::unique_ptr<CSpeaker> speaker;
    if (options.showsEditor) {
        viewer = std::make_unique<Viewer>(std::filesystem::path(options.library).stem(), isInterrupted);
        if (!viewer->IsOpen() && IsSet(isInterrupted)) throw CHostFailure("Interrupted");
        if (!viewer->IsOpen())
            throw CNoDisplay(
                IsOnWayland()
                    ? "There is no X display for the editor: on Wayland, Debian's xwayland offers it"
                    : "There is no display for the editor");
        if (options.save.empty())
            std::cerr << "tessel-host: Your mix isn't saved: --save FILE keeps it" << std::endl;
        else if (goesOn)
            std::cerr << "tessel-host: Going on with the mix in " << options.save << std::endl;
        speaker = std::make_unique<CSpeaker>(path.GetRate(), path.GetOutputChannels(), std::cerr);
    }
    SUnseenMessages messages{viewer ? nullptr : &out};
    std::unique_ptr<CEditorWindow> editor;
    if (options.NeedsEditor()) editor = std::make_unique<CEditorWindow>(first);
    if (!messages.Print() && !options.skin.empty())
        throw CHostFailure("The editor can't show the skin " + options.skin);

    CActions actions(options, path, editor.get(), isInterrupted);
    // Yesterday's command, typed again, would turn back what was mixed since.
    if (goesOn && actions.SkipFirstSettings())
        std::cerr << "tessel-host: --set begins new mixes: to change this one, add --load "
                  << Quote(options.save) << std::endl;
    actions.DoUntil(0);
    // What a new mix begins with is nobody's yet: two windows may have been opened by one command.
    const std::string untouched = viewer && start.empty() ? first.SaveState() : start;

    std::unique_ptr<CSoundWriter> writer;
    if (!options.output.empty())
        writer = std::make_unique<CSoundWriter>(options.output, static_cast<int>(std::lround(path.GetRate())),
                                                path.GetOutputChannels(), path.GetLength());
    std::exception_ptr failure;
    try {
        if (viewer)
            PlayToPerson(path, options.block, actions, *speaker, *viewer, *editor);
        else
            PlayThrough(path, options.block, actions, writer.get(), editor.get(), isInterrupted);
        if (!options.picture.empty()) editor->WritePicture(options.picture);
    } catch (...) {
        if (!viewer) throw;
        failure = std::current_exception(); // what a person has mixed is saved all the same
    }
    editor = nullptr; // what somebody is typing there counts, too
    if (!options.save.empty()) {
        const std::string saved = first.SaveState();
        if (saved.empty()) throw CHostFailure("The plug-in can't give its state");
        WriteState(options.save, saved, viewer || options.load.empty() ? &untouched : nullptr);
    }
    if (failure) std::rethrow_exception(failure);
    if (writer) writer->Finish();
    if (options.lists) List(library.GetPlugIn(), first, out);
    if (viewer && viewer->IsLost()) std::cerr << "tessel-host: The display is gone" << std::endl;
}
