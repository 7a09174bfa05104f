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

std::string FollowLinks(const std::string& path) {
    std::error_code error;
    const std::string target = std::filesystem::canonical(path, error);
    return error ? path : target;
}

// Why it can't be replaced; 0 when it can, or isn't there. The folder alone would let a protected one go.
int FindObstacle(const std::string& target) {
    struct stat status;
    if (stat(target.c_str(), &status) != 0) return 0;
    if (S_ISDIR(status.st_mode)) return EISDIR;
    if (!S_ISREG(status.st_mode)) return EINVAL;
    return faccessat(AT_FDCWD, target.c_str(), W_OK, AT_EACCESS) == 0 ? 0 : errno;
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
    return lstat(path.c_str(), &there) == 0 && fstat(file, &own) == 0 && there.st_dev == own.st_dev &&
           there.st_ino == own.st_ino;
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

NewFile::NewFile(const std::string& target) : target_(FollowLinks(target)), error_(FindObstacle(target_)) {
    // Until it has the rights of the old one, it is nobody else's.
    const mode_t mode = access(target_.c_str(), F_OK) == 0 ? 0600 : 0666;
    for (int i = 0; !error_; ++i) {
        const std::string path = target_ + ".unfinished" + std::to_string(i);
        const bool wasLeftBehind = RemoveLeftBehind(path);
        if (file_ != -1 && !wasLeftBehind) return;
        if (file_ != -1) continue;
        file_ = Create(path, mode);
        if (file_ != -1)
            path_ = path;
        else if (errno != EEXIST)
            error_ = errno;
    }
}

NewFile::~NewFile() {
    if (file_ == -1) return;
    unlink(path_.c_str());
    close(file_);
}

bool NewFile::Finish() {
    if (file_ == -1 || FindObstacle(target_) != 0) return false;
    TakeRights(file_, target_);
    if (rename(path_.c_str(), target_.c_str()) != 0) return false;
    close(file_);
    file_ = -1;
    return true;
}
