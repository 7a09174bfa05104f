#!/usr/bin/env python3
"""Makes "data/common/Skins/Making Skins.pdf" from the chapters in data/book, with Debian's weasyprint and
fonts-dejavu-extra.

The host program takes the pictures of the examples, so build the plug-ins first (./run). With the names of chapters,
only those are made, into build/book.pdf: to look at while writing. With --text, it prints what stands on the pages as HTML
without the examples, which the tests compare with the program. A chapter is HTML with two elements of its own:

    <example file="Knob.xml"/>     a skin from data/common/Skins/Examples as a picture, with its text beside or below it.
        show="ROW PARAM_LINK"      only these elements of the text; show="" none; show="ROW#low" those with
                                   an attribute "low"
        picture="no"               only the text
        set="B1 Gain=6; Bands=5"   controls, as the host program sets them; product="dual" (stereo)
        do="--click 20,30"         other options of the host program
        part="0,320,1048,189"      only this part of the picture: left, top, width, height
        live="yes"                 the sound takes its time, for what is shown over time
    <element name="ROW" also="placing widgets"> ... </element>
        Everything about one element of the skin language. `also` names the groups whose attributes it takes too; with
        "range:x_" all of them have "x_" before their names, in what it publishes, too; "range range:x_" takes both:
    <group name="placing" title="Place and size"> ... </group>
        Groups may have "also" as well.

Attributes stand in tables of the class "attributes", with three columns: name, meaning, what holds without it. What an
element publishes, ".visible" and the like, stands in tables of the class "published": name, range, meaning.
"""
import concurrent.futures
import contextlib
import html
import itertools
import os
import pathlib
import re
import shlex
import subprocess
import sys
import tempfile
import textwrap
import time

ROOT = pathlib.Path(__file__).resolve().parent.parent
BOOK = ROOT / "data/book"
EXAMPLES = ROOT / "data/common/Skins/Examples"
PICTURES = ROOT / "build/book"
SCALE = 0.75  # of a picture's pixels, in the book's
PAGE_WIDTH = 794  # in the book's


def attributes_of(tag):
    return {name: html.unescape(value) for name, value in re.findall(r'([\w-]+)="([^"]*)"', tag)}


def hear(command, sound, env):
    """Runs a command that reads the sound from its input, and gives it no faster than people hear it."""
    with subprocess.Popen(command, bufsize=0, stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=subprocess.PIPE,
                          env=env) as player:
        with open(sound, "rb") as samples, contextlib.suppress(BrokenPipeError):
            while part := samples.read(3528):  # 20 ms
                player.stdin.write(part)
                time.sleep(0.02)
        output, errors = player.communicate()
    return subprocess.CompletedProcess(command, player.returncode, output.decode(), errors.decode())


def take_picture(example, number, sound, home):
    """The editor with the skin in it, after the sound was played."""
    picture = PICTURES / f"{number:03}.png"
    live = "live" in example
    command = [ROOT / "bin/tessel-host", "--input", "/dev/stdin" if live else sound, "--output", "/dev/null",
               "--picture", picture, "--skin", EXAMPLES / example["file"]]
    for setting in filter(None, map(str.strip, example.get("set", "").split(";"))):
        command += ["--set", setting]
    command += shlex.split(example.get("do", ""))
    command.append(ROOT / f"bin/tessel_{example.get('product', 'stereo')}.so")
    # The settings of whoever makes the book stay out of it.
    env = {**os.environ, "HOME": home, "XDG_CONFIG_HOME": home}
    done = hear(command, sound, env) if live else subprocess.run(command, capture_output=True, text=True, env=env)
    if done.returncode or done.stdout:
        sys.exit(f"{example['file']}: {done.stdout}{done.stderr}")
    return picture


def get_size(picture):
    header = picture.read_bytes()[16:24]
    return int.from_bytes(header[:4], "big"), int.from_bytes(header[4:], "big")


def pick(text, names):
    """The outermost elements of these names, with what stands in them."""
    found, end = [], 0
    tags = {name.partition("#")[0] for name in names}
    for start in re.finditer(r"[ \t]*<(" + "|".join(tags) + r")\b[^>]*?(/?)>", text):
        chosen = {start[1], *(f"{start[1]}#{value}" for value in attributes_of(start[0]).values())}
        if start.start() < end or not chosen & {*names}:
            continue
        end, depth = start.end(), 0 if start[2] else 1
        for tag in re.finditer(rf"<(/?){start[1]}\b[^>]*?(/?)>", text[end:]):
            if not depth:
                break
            depth += -1 if tag[1] else 0 if tag[2] else 1
            if not depth:
                end = start.end() + tag.end()
        found.append(textwrap.dedent(text[start.start():end]))
    if not found:
        sys.exit(f"No {' or '.join(names)} in an example")
    return "\n".join(found)


def colour(text):
    """XML as HTML, with its parts in colours."""
    def tag(match):
        name = re.sub(r"^(&lt;/?)([\w.-]+)", r"\1<b>\2</b>", match[0])
        return re.sub(r'([\w.$-]+)=("[^"]*")', r"<i>\1</i>=<s>\2</s>", name)
    escaped = html.escape(text.strip("\n"), quote=False)
    parts = re.split(r"(&lt;!--.*?--&gt;)", escaped, flags=re.S)
    return "".join(f"<em>{part}</em>" if part.startswith("&lt;!--") else re.sub(r"&lt;/?\w.*?&gt;", tag, part, flags=re.S)
                   for part in parts)


def fit(text, length):
    """Breaks tags between their attributes, so that they fit beside a picture."""
    def tag(match):
        lines = [match[1]]
        for attribute in re.findall(r'[^\s=]+="[^"]*"(?:\s*/?>)?', match[2]):
            if len(lines[-1]) + 1 + len(attribute) > length:
                lines.append(" " * (len(match[1]) - len(match[1].lstrip()) + 3))
            lines[-1] += " " + attribute
        return "\n".join(lines)
    return re.sub(r'^( *<\w+)((?:\s+[^\s=]+="[^"]*")+\s*/?>)', tag, text, flags=re.M)


def show_example(example, picture):
    text = (EXAMPLES / example["file"]).read_text("cp1252")
    names = example.get("show")
    if names:
        text = pick(text, names.split())
    whole = ' class="whole"' if text.count("\n") < 30 else ""
    code = "" if names == "" else f"<pre{whole}>{colour(text)}</pre>"
    if not picture:
        return code
    whole_width, whole_height = get_size(picture)
    left, top, width, height = map(int, example.get("part", f"0,0,{whole_width},{whole_height}").split(","))
    wide = width * SCALE > 627  # than the text: from one edge of the page to the other
    scale = PAGE_WIDTH / width if wide else SCALE
    image = (f'<div class="picture" style="width: {width * scale:.0f}px; height: {height * scale:.0f}px">'
             f'<img src="{picture.relative_to(ROOT)}" alt="" style="width: {whole_width * scale:.0f}px; '
             f'margin: {-top * scale:.0f}px 0 0 {-left * scale:.0f}px"></div>')
    caption = f"<figcaption>{html.escape(example['file'])}</figcaption>"
    if not code or width * scale > 250:
        return f'<figure class="{"wide" if wide else ""}">{image}{caption}</figure>{code}'
    code = f"<pre>{colour(fit(text, 92 - int(width * scale / 6.2)))}</pre>"
    return f'<table class="example"><tr><td>{code}</td><td>{image}{caption}</td></tr></table>'


def tell_prefixes(prefixes):
    """What an element wants before the names of a group's attributes; "" is the names as they are."""
    before = ", ".join(f"<code>{prefix}</code>" for prefix in prefixes if prefix)
    return before and f"&#160;with {'and without ' if '' in prefixes else ''}{before}"


def complete(text):
    """Headings, references and the first row of tables, which nobody writes by hand."""
    titles = dict(re.findall(r'<group name="(\w+)" title="([^"]*)"', text))

    def section(match):
        kind, tag, content = match.groups()
        given = attributes_of(tag)
        prefixes = {}
        for name, _, prefix in (group.partition(":") for group in given.get("also", "").split()):
            prefixes.setdefault(name, []).append(prefix)
        groups = [f'<a href="#{name}">{titles.get(name, name)}</a>{tell_prefixes(found)}' for name, found in prefixes.items()]
        also = f'<p class="also">It also takes: {", ".join(groups)}</p>' if groups else ""
        title = given.get("title", given["name"])
        return f'<section class="{kind}" id="{given["name"]}"><h3>{title}</h3>{content}{also}</section>'

    text = re.sub(r"<(element|group)\b([^>]*)>(.*?)</\1>", section, text, flags=re.S)
    text = re.sub(r"<p>(?=((?!</p>).)*:</p>)", '<p class="before">', text, flags=re.S)  # what it announces
    numbers = itertools.count(1)
    text = re.sub(r"<h2>", lambda _: f'<h2 id="part{next(numbers)}">', text)  # the contents lead there
    text = re.sub(r"(?<=, )\.(?=[a-z])", "&#8203;.", text)  # lines don't break before a point by themselves
    for kind, heads in {"attributes": ("Attribute", "", "Without it"), "published": ("Publishes", "Values", "")}.items():
        row = "".join(f"<th>{head}</th>" for head in heads)
        text = text.replace(f'<table class="{kind}">', f'<table class="{kind}"><thead><tr>{row}</tr></thead>')
    return re.sub(r"<tr>(?=\s*<td>)", lambda _: f'<tr id="row{next(numbers)}">', text)  # the index leads there


def make_contents(text):
    """The chapters and their parts."""
    def line(name, title):
        return f'<a href="#{name}"><span>{title}</span></a>'

    chapters = []
    for name, title, chapter in re.findall(r'<h1 id="([\w-]+)">(.*?)</h1>(.*?)(?=<h1|$)', text, flags=re.S):
        parts = [line(*part) for part in re.findall(r'<h2 id="([\w-]+)">(.*?)</h2>', chapter) if part[1] != "The elements"]
        chapters.append(f"<section><h2>{line(name, title)}</h2>{''.join(parts)}</section>")
    return "".join(chapters)


def make_index(text):
    """Elements and attributes, with the places that tell about them: the first one of several neighbours."""
    places = {}
    for number, (kind, name, section) in enumerate(re.findall(
            r'<section class="(element|group)" id="(\w+)">(.*?)</section>', text, flags=re.S)):
        if kind == "element":
            places[name] = {number: name}
        for table in re.findall(r'<table class="attributes">(.*?)</table>', section, flags=re.S):
            for row, cell in re.findall(r'<tr id="(\w+)">\s*<td>(.*?)</td>', table, flags=re.S):
                for attribute in re.split(r",\s*", cell.strip()):
                    if not re.search(r"_mask$|[*]", attribute):
                        places.setdefault(attribute, {})[number] = row
    lines = []
    for title in sorted(places, key=str.lower):
        found = places[title]
        if len(found) > 9:  # "id" and "param_id"
            continue
        links = ", ".join(f'<a href="#{place}"></a>' for number, place in found.items() if number - 1 not in found)
        lines.append(f'<li{" class=element" if title.isupper() else ""}><b>{title}</b> {links}</li>')
    return "<ul>" + "".join(lines) + "</ul>"


def read_chapters(names):
    names = names or sorted(path.name for path in BOOK.glob("[0-9]*.html"))
    return "\n".join((BOOK / name).read_text() for name in names)


def main():
    if sys.argv[1:] == ["--text"]:
        print(complete(read_chapters([])))
        return

    head, text = (BOOK / "book.html").read_text().split("<body>")
    text = text.replace("<chapters/>", read_chapters(sys.argv[1:]))
    examples = [attributes_of(tag) for tag in re.findall(r"<example\b[^>]*>", text)]

    PICTURES.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as home, concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
        sound = pathlib.Path(home) / "demo.wav"
        subprocess.run(["perl", ROOT / "scripts/make-demo-sound.pl", sound], check=True)
        waiting = [None if example.get("picture") == "no" else pool.submit(take_picture, example, number, sound, home)
                   for number, example in enumerate(examples)]
        pictures = [picture and picture.result() for picture in waiting]
    shown = iter([show_example(*pair) for pair in zip(examples, pictures)])
    text = complete(re.sub(r"<example\b[^>]*>", lambda _: next(shown), text))

    page = head + "<body>" + text.replace("<contents/>", make_contents(text)).replace("<index/>", make_index(text))
    target = ROOT / ("build/book.pdf" if sys.argv[1:] else "data/common/Skins/Making Skins.pdf")
    # The pictures' names in the PDF depend on their addresses: these are the same wherever the project stands.
    subprocess.run(["weasyprint", "--base-url", "file:///proc/self/cwd/", "-", target], input=page.encode(), check=True,
                   cwd=ROOT, env={**os.environ, "SOURCE_DATE_EPOCH": "0",
                                  "FONTCONFIG_FILE": ROOT / "data/fonts/fonts.conf"})
    print(target.relative_to(ROOT))


main()
