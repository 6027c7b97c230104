// Lays out one web page for the game: reads it from the standard input and writes where everything stands. Pages come
// from outside, and some would take for ever or more memory than there is: then this program ends, and the game goes
// on.
#include <sys/prctl.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <iostream>
#include <iterator>

#include "Flatten.h"
#include "PageContainer.h"
#include "Style.h"

static void Limit(__rlimit_resource what, rlim_t most) {
    const rlimit limit{most, most};
    setrlimit(what, &limit);
}

int main() {
    constexpr int kSeconds = 8;
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // with the game
    if (nice(10) == -1) {
    }  // it may only take longer
    Limit(RLIMIT_CPU, kSeconds);
    alarm(3 * kSeconds);  // where others need the processor, too
    Limit(RLIMIT_CORE, 0);
    Limit(RLIMIT_STACK, 64 << 20);
    Limit(RLIMIT_FSIZE, 64 << 20);     // the answer
#if !__has_feature(address_sanitizer)  // which reserves far more than it uses
    Limit(RLIMIT_AS, rlim_t{2} << 30);
#endif
    try {
        const std::string question(std::istreambuf_iterator<char>(std::cin), {});
        const auto texts = PackedTexts::Read(question);
        PageQuestion view;
        if (texts.size() < 3 || texts[0].size() != sizeof view)
            return 1;
        std::memcpy(&view, texts[0].data(), sizeof view);
        std::map<std::string, std::string, std::less<>> files;
        for (std::size_t i = 3; i + 1 < texts.size(); i += 2)
            files.emplace(texts[i], texts[i + 1]);
        PageContainer container(view, std::string(texts[1]), std::move(files));
        litehtml::context context;
        context.load_master_stylesheet(kPageStyle);
        const auto page =
            litehtml::document::createFromUTF8(Flatten(std::string(texts[2])).c_str(), &container, &context);
        page->render(view.width);
        page->draw(0, 0, 0, nullptr);
        container.AddAnchors(*page->root());
        std::cout << container.Answer() << std::flush;
        _exit(std::cout ? 0 : 1);  // taking it apart would take as long again
    } catch (const std::exception&) {
        return 1;
    }
}
