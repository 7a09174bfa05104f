#include "newfile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <limits>
#include <vector>

namespace {

bool IsSame(const struct stat& one, const struct stat& other) {
    return one.st_dev == other.st_dev && one.st_ino == other.st_ino;
}

// Only where the system finds the same file: a stranger's link may come and go between two looks.
std::string FollowLinks(const std::string& path) {
    struct stat meant, found;
    if (stat(path.c_str(), &meant) != 0) return path;
    std::error_code error;
    const std::string target = std::filesystem::canonical(path, error);
    return !error && lstat(target.c_str(), &found) == 0 && IsSame(meant, found) ? target : path;
}

// In a folder like /tmp, others may write into a file, but not replace it.
bool IsKeptThere(const std::string& target, uid_t owner) {
    const std::string parent = std::filesystem::path(FollowLinks(target)).parent_path();
    const uid_t user = geteuid();
    struct stat folder;
    return stat(parent.c_str(), &folder) == 0 && (folder.st_mode & S_ISVTX) != 0 && user != 0 &&
           user != folder.st_uid && user != owner;
}

// Why it can't be replaced; 0 when it can, or isn't there. The folder alone would let a protected one go. The
// system itself has to follow the links: it refuses those that strangers have put into /tmp.
int FindObstacle(const std::string& target) {
    struct stat status;
    if (stat(target.c_str(), &status) != 0) return errno == ENOENT ? 0 : errno;
    if (S_ISDIR(status.st_mode)) return EISDIR;
    if (!S_ISREG(status.st_mode)) return EINVAL;
    if (faccessat(AT_FDCWD, target.c_str(), W_OK, AT_EACCESS) != 0) return errno;
    return IsKeptThere(target, status.st_uid) ? EPERM : 0;
}

// Tells other programs that the file is being written, and ends with this one. It lies behind all content:
// some network disks let nobody write where a lock is.
bool Lock(int file) {
    struct flock place = {};
    place.l_type = F_WRLCK;
    place.l_start = std::numeric_limits<off_t>::max() - 1;
    place.l_len = 1;
    return fcntl(file, F_OFD_SETLK, &place) == 0;
}

bool IsAt(const std::string& path, int file) {
    struct stat there, own;
    return lstat(path.c_str(), &there) == 0 && fstat(file, &own) == 0 && IsSame(there, own);
}

// Links aren't followed, neither here nor below: in a shared folder anybody may have made them.
bool RemoveLeftBehind(const std::string& path) {
    const int file = open(path.c_str(), O_RDWR | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
    if (file == -1) return false;
    const bool isRemoved = Lock(file) && IsAt(path, file) && unlink(path.c_str()) == 0;
    close(file);
    return isRemoved;
}

// -1 where there is none, and errno says why.
int Create(const std::string& path, mode_t mode) {
    const int file = open(path.c_str(), O_CREAT | O_EXCL | O_RDWR | O_CLOEXEC, mode);
    if (file == -1) return -1;
    // Before it was locked, another program may have taken it for one that was left behind.
    const bool isOwn = Lock(file) || (errno != EAGAIN && errno != EACCES); // some disks have no locks
    if (isOwn && IsAt(path, file)) return file;
    close(file);
    errno = EEXIST;
    return -1;
}

// As far as the system allows: only root gives files away, others leave them to groups of their own. Where
// the group is another one, it gets no more than everybody.
void TakeRights(int file, const std::string& target) {
    struct stat old;
    if (stat(target.c_str(), &old) != 0) return;
    const bool keepsGroup =
        fchown(file, old.st_uid, old.st_gid) == 0 || fchown(file, static_cast<uid_t>(-1), old.st_gid) == 0;
    mode_t mode = old.st_mode & 0777; // other bits would let a program run with its owner's rights
    if (!keepsGroup) mode = (mode & 0707) | (mode & 07) << 3;

    constexpr char PEOPLE[] = "system.posix_acl_access"; // who have rights of their own
    std::vector<char> people(65536);                     // as long as Linux lets it be
    const ssize_t size = getxattr(target.c_str(), PEOPLE, people.data(), people.size());
    if (size > 0)
        fsetxattr(file, PEOPLE, people.data(), size, 0);
    else
        fremovexattr(file, PEOPLE); // those of the folder
    fchmod(file, mode);
}

} // namespace

NewFile::NewFile(const std::string& target) : target_(FollowLinks(target)), error_(FindObstacle(target)) {
    // Until it has the rights of the old one, it is nobody else's.
    const mode_t mode = access(target_.c_str(), F_OK) == 0 ? 0600 : 0666;
    const auto getPath = [this](int i) { return target_ + ".unfinished" + std::to_string(i); };
    int next = 0;
    while (!error_ && file_ == -1) {
        path_ = getPath(next++);
        RemoveLeftBehind(path_);
        file_ = Create(path_, mode);
        if (file_ == -1 && errno != EEXIST) error_ = errno; // else another one is writing there
    }
    while (file_ != -1 && RemoveLeftBehind(getPath(next)))
        ++next;
}

NewFile::~NewFile() {
    if (file_ == -1) return;
    unlink(path_.c_str());
    close(file_);
}

bool NewFile::Finish() {
    if (file_ == -1) return false;
    errno = FindObstacle(target_);
    if (errno != 0) return false;
    TakeRights(file_, target_);
    if (rename(path_.c_str(), target_.c_str()) != 0) return false;
    close(file_);
    file_ = -1;
    return true;
}
