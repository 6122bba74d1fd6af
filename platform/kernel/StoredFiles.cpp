/*
 * Writes a file's new content and reports the outcome as an errno value. StoreFile asks
 * WhyNotStored first, then prefers replace, which fills a new file in the same folder and renames
 * it over the old one. Where that would lose names or rights, or cannot be done, writeInPlace
 * overwrites the existing file. For regular files both ways end in hasLeft, so an error on closing
 * counts as a failure too.
 */
#include "kernel/StoredFiles.h"

#include "kernel/Faults.h"

#include <filesystem>
#include <optional>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

namespace kernel {
namespace {

struct File
{
    explicit File(int descriptor_) : descriptor(descriptor_) {}
    ~File() { Close(); }
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    // The descriptor is given up along with the call, so the destructor does not close it a second
    // time.
    bool Close() { return descriptor < 0 || !close(std::exchange(descriptor, -1)); } // some disks complain only now
    int descriptor;
};

bool writeAll(int file, std::string_view bytes)
{
    while (!bytes.empty()) {
        const ssize_t done = write(file, bytes.data(), bytes.size());
        if (done < 0 && errno != EINTR)
            return false;
        // write may take just a part: of 100 bytes, 60 done leave 40 for the next round. An
        // interrupted call gives -1, counts as 0 and is repeated.
        bytes.remove_prefix(static_cast<size_t>(std::max<ssize_t>(done, 0)));
    }
    return true;
}

bool hasLeft(File& file, Pace pace) { return (pace == Pace::Quick || !fsync(file.descriptor)) && file.Close(); }

// The old file itself. It gets its room first, so that a full disk leaves it as it was.
int writeInPlace(const std::string& path, std::string_view bytes, Pace pace)
{
    // No O_TRUNC: the old bytes must survive until the room is there.
    File file(open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666));
    struct stat old;
    if (file.descriptor < 0 || fstat(file.descriptor, &old))
        return errno;
    if (!S_ISREG(old.st_mode)) // a device or a pipe
        return writeAll(file.descriptor, bytes) && file.Close() ? 0 : errno;
    const off_t length = static_cast<off_t>(bytes.size());
    // Growing from 100 to 250 bytes reserves 150 at the end; if that fails, the file is cut back
    // to 100. posix_fallocate returns its error instead of setting errno.
    if (length > old.st_size)
        if (const int error = posix_fallocate(file.descriptor, old.st_size, length - old.st_size))
            return ftruncate(file.descriptor, old.st_size), error;
    // The cut after writing removes the tail of a longer old file.
    return writeAll(file.descriptor, bytes) && !ftruncate(file.descriptor, length) && hasLeft(file, pace) ? 0 : errno;
}

int createBeside(const std::string& path, std::string& name)
{
    // In the same folder, since rename cannot cross file systems.
    const std::string start =
        std::filesystem::path(path).replace_filename(".unfinished-" + std::to_string(getpid()) + '-').string();
    for (int number = 0;; ++number) { // another thread's, or left over from a crash
        name = start + std::to_string(number);
        const int file = open(name.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
        if (file >= 0 || errno != EEXIST)
            return file;
    }
}

bool takeRights(int file, const struct stat& old)
{
    struct stat own;
    const bool isSame = !fstat(file, &own) && own.st_uid == old.st_uid && own.st_gid == old.st_gid;
    // Owner before mode, because a change of owner may clear the set-user-ID bits.
    return (isSame || !fchown(file, old.st_uid, old.st_gid)) && !fchmod(file, old.st_mode & 07777);
}

// Through a new file that takes the old one's place. None: that cannot be done here, and nothing has happened.
std::optional<int> replace(const std::string& path, const struct stat* old, std::string_view bytes, Pace pace)
{
    std::string name;
    File file(createBeside(path, name));
    if (file.descriptor < 0)
        return std::nullopt;
    // Stays none when the rights cannot be copied or the rename fails, so that StoreFile tries in
    // place; a failed write is final.
    std::optional<int> problem;
    if (!old || takeRights(file.descriptor, *old)) {
        if (!writeAll(file.descriptor, bytes) || !hasLeft(file, pace))
            problem = errno;
        else if (!rename(name.c_str(), path.c_str()))
            return 0;
    }
    unlink(name.c_str());
    return problem;
}
}

int WhyNotStored(const std::string& path)
{
    struct stat old;
    if (!stat(path.c_str(), &old))
        return S_ISDIR(old.st_mode) ? EISDIR : access(path.c_str(), W_OK) ? errno : 0;
    if (errno != ENOENT)
        return errno;
    const std::filesystem::path place(path);
    if (!place.has_filename())
        return ENOENT;
    // A new file needs a folder that can be written and entered; a bare name means the current
    // one.
    const std::string folder = place.parent_path();
    return access(folder.empty() ? "." : folder.c_str(), W_OK | X_OK) ? errno : 0;
}

int StoreFile(const std::string& path, std::string_view bytes, Pace pace)
{
    if (const int problem = Fails(Fault::File) ? ENOSPC : WhyNotStored(path))
        return problem;
    struct stat old;
    const bool exists = !stat(path.c_str(), &old);
    std::error_code noPlace;
    const bool isLink = std::filesystem::is_symlink(path, noPlace);
    // rename would replace the link itself, so the new file takes the place of its target.
    const std::string place = isLink && exists ? std::filesystem::canonical(path, noPlace).string() : path;
    // A new file would lose its other names, and the rights that its mode does not show.
    const bool isAlone = exists ? S_ISREG(old.st_mode) && old.st_nlink == 1
                                      && getxattr(path.c_str(), "system.posix_acl_access", nullptr, 0) <= 0
                                : !isLink;
    // None means that the file is not alone or that replace gave up. A link to nothing also ends
    // in writeInPlace, where open follows it and creates the target.
    const auto replaced = isAlone ? replace(place, exists ? &old : nullptr, bytes, pace) : std::nullopt;
    return replaced ? *replaced : writeInPlace(path, bytes, pace);
}
}
