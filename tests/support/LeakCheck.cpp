// For programs that look for their leaks when they end.

#include <sys/prctl.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

/// Asked by the sanitiser before it looks, which it does from outside, as a debugger. Where nobody
/// may do that, as in some containers, or a debugger does it already, the program would fail.
extern "C" int __lsan_is_turned_off();
extern "C" int __lsan_is_turned_off() {
    prctl(PR_SET_PTRACER, PR_SET_PTRACER_ANY, 0, 0, 0);
    const pid_t child = fork();
    if (child == 0) _exit(ptrace(PTRACE_SEIZE, getppid(), nullptr, nullptr) == 0 ? 0 : 1);
    int status = 1;
    return child < 0 || waitpid(child, &status, 0) != child || status != 0;
}
