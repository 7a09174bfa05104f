// Files that take the place of others, whatever stands beside them.
#include "newfile.h"

#include <gtest/gtest.h>

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

constexpr uid_t Nobody = 65534, Somebody = 1234;

class NewFileTest : public testing::Test {
protected:
    NewFileTest() {
        // mkdtemp writes the name into this array, so it can't be a constant.
        char folder[] = "/tmp/tessel-new-XXXXXX";
        root_ = mkdtemp(folder);
        old_ = root_ / "old";
        std::ofstream(old_) << "old";
    }
    ~NewFileTest() override { fs::remove_all(root_); }

    static bool Write(const fs::path& path, const char* text) {
        NewFile file(path);
        // The stream is a temporary, so it is closed and its text written out before Finish puts
        // the file in place.
        std::ofstream(file.GetPath()) << text;
        return file.Finish();
    }
    static std::string Read(const fs::path& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    std::vector<std::string> List() const {
        std::vector<std::string> names;
        for (const auto& entry : fs::directory_iterator(root_))
            names.push_back(entry.path().filename());
        std::sort(names.begin(), names.end());
        return names;
    }

    fs::path root_, old_;
};

} // namespace

TEST_F(NewFileTest, TakesThePlaceInOneStep) {
    fs::permissions(old_, fs::perms(0640));
    fs::create_symlink(old_, root_ / "link");
    {
        NewFile file(root_ / "link");
        std::ofstream(file.GetPath()) << "new";
        EXPECT_EQ(Read(old_), "old");
        EXPECT_TRUE(file.Finish());
    }
    EXPECT_EQ(Read(old_), "new");
    EXPECT_TRUE(fs::is_symlink(root_ / "link"));
    EXPECT_EQ(fs::status(old_).permissions(), fs::perms(0640));
    // Objects that go without Finish must leave nothing: neither a new "other" nor an unfinished
    // file.
    for (const fs::path& path : {old_, root_ / "other"})
        EXPECT_EQ(NewFile(path).GetError(), 0); // and given up
    EXPECT_EQ(List(), (std::vector<std::string>{"link", "old"}));
    EXPECT_EQ(NewFile(root_.string()).GetError(), EISDIR);
}

TEST_F(NewFileTest, FollowsALinkToAnotherDisk) {
    // /dev/shm is usually a file system of its own, and a file can't be renamed from one to
    // another. The new file therefore has to be made beside the link's target, not beside the
    // link.
    char disk[] = "/dev/shm/tessel-new-XXXXXX";
    if (!mkdtemp(disk)) GTEST_SKIP() << "no other disk";
    const fs::path there = fs::path(disk) / "old";
    std::ofstream(there) << "old";
    fs::create_symlink(there, root_ / "link");
    EXPECT_TRUE(Write(root_ / "link", "new"));
    EXPECT_EQ(Read(there), "new");
    fs::remove_all(disk);
}

TEST_F(NewFileTest, LeavesProtectedOnes) {
    fs::permissions(old_, fs::perms::owner_read);
    const uid_t user = geteuid();
    if (user == 0) { // nothing is protected from root
        // The folder goes to Nobody as well. Renaming needs rights to the folder only, so the
        // refusal must come from the file's own mode.
        for (const fs::path& path : {root_, old_})
            ASSERT_EQ(chown(path.c_str(), Nobody, Nobody), 0);
        ASSERT_EQ(seteuid(Nobody), 0);
    }
    EXPECT_FALSE(Write(old_, "new"));
    // Only the effective user was changed, so the real one allows the way back.
    EXPECT_EQ(seteuid(user), 0);
    EXPECT_EQ(Read(old_), "old");
}

// Root saves somebody's mix; somebody saves one that all may write.
TEST_F(NewFileTest, LeavesFilesToTheirPeople) {
    if (geteuid() != 0) GTEST_SKIP() << "only root gives files away";
    fs::permissions(root_, fs::perms(0777));
    // Root keeps owner and group, but the set-id bits go: 06660 becomes 0660. Somebody can't give
    // files away, so the new one is Somebody's with the process's group, and 06676 becomes 0666.
    const struct {
        uid_t writer;
        mode_t mode;
        uid_t owner;
        gid_t group;
        mode_t newMode;
    } cases[] = {{0, 06660, Nobody, Nobody, 0660}, {Somebody, 06676, Somebody, getegid(), 0666}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.writer);
        // chown may clear set-id bits, so the mode comes second. Each round starts over, as the
        // one before replaced the file.
        ASSERT_EQ(chown(old_.c_str(), Nobody, Nobody), 0);
        ASSERT_EQ(chmod(old_.c_str(), c.mode), 0);
        ASSERT_EQ(seteuid(c.writer), 0);
        EXPECT_TRUE(Write(old_, "new"));
        ASSERT_EQ(seteuid(0), 0);
        struct stat status;
        ASSERT_EQ(stat(old_.c_str(), &status), 0);
        EXPECT_EQ(status.st_uid, c.owner);
        EXPECT_EQ(status.st_gid, c.group);
        EXPECT_EQ(status.st_mode & 07777, c.newMode);
    }
}

// In a folder like /tmp nobody replaces the files of others, even those that all may write. That is told
// before an hour's work, not after it.
TEST_F(NewFileTest, SaysAtOnceWhatOthersKeep) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can be somebody else";
    // The leading 1 is the sticky bit: in such a folder a file can be replaced by its owner, the
    // folder's owner or root. Somebody owns old and may; Nobody gets EPERM from the constructor
    // already.
    fs::permissions(root_, fs::perms(01777));
    fs::permissions(old_, fs::perms(0666));
    for (const auto& [user, error] : {std::pair(Nobody, EPERM), std::pair(Somebody, 0)}) {
        ASSERT_EQ(chown(old_.c_str(), Somebody, Somebody), 0);
        ASSERT_EQ(seteuid(user), 0);
        EXPECT_EQ(NewFile(old_).GetError(), error) << user;
        ASSERT_EQ(seteuid(0), 0);
    }
}

// A program that is killed leaves a file behind; others are still writing theirs; and in a shared folder, a
// link with such a name may lead anywhere.
TEST_F(NewFileTest, ClearsAwayOnlyWhatWasLeftBehind) {
    const auto getPath = [&](int i) { return root_ / ("old.unfinished" + std::to_string(i)); };
    std::ofstream(root_ / "private") << "mine";
    // Still in use while Write runs, so number 0 must survive; 1 is a link and stays too, with its
    // target untouched. The plain files 2 to 4 have no writer any more and are cleared away.
    NewFile others(old_);
    ASSERT_EQ(others.GetPath(), getPath(0));
    fs::create_symlink("private", getPath(1));
    for (int i = 2; i < 5; ++i)
        std::ofstream(getPath(i)) << "half";
    EXPECT_TRUE(Write(old_, "new"));
    EXPECT_EQ(Read(root_ / "private"), "mine");
    EXPECT_EQ(List(), (std::vector<std::string>{"old", "old.unfinished0", "old.unfinished1", "private"}));
    EXPECT_TRUE(others.Finish());
}
