#!/usr/bin/env node
// Copies icons from the free set "game-icons" into icons.xml: ./add-icons.mjs quill snail
// Only whoever adds an icon needs node and npm; packing the content needs neither.
import {execFileSync} from 'node:child_process';
import {mkdtempSync, readFileSync, rmSync, writeFileSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';

const file = new URL('icons.xml', import.meta.url).pathname;
const folder = mkdtempSync(join(tmpdir(), 'icons-'));
try {
    // npm checks the package against its integrity hash.
    const archive = execFileSync('npm', ['pack', '--silent', '@iconify-json/game-icons'],
                                 {cwd: folder, encoding: 'utf8'}).trim();
    execFileSync('tar', ['xzf', archive, 'package/icons.json'], {cwd: folder});
    const {icons} = JSON.parse(readFileSync(join(folder, 'package/icons.json'), 'utf8'));
    const [head, ...rows] = readFileSync(file, 'utf8').split(/\n(?=  <Icon |<\/Icons>)/);
    rows.pop();
    for (const name of process.argv.slice(2)) {
        const outline = icons[name]?.body.match(/ d="([^"]*)"/)?.[1];
        if (!outline) throw new Error(`the set has no icon "${name}"`);
        if (!rows.some((row) => row.includes(`name="${name}"`)))
            rows.push(`  <Icon name="${name}" d="${outline}"/>`);
    }
    writeFileSync(file, [head, ...rows.sort(), '</Icons>\n'].join('\n'));
} finally {
    rmSync(folder, {recursive: true});
}
